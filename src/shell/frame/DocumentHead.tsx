export const DocumentHead = () => null;
