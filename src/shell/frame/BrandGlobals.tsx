export const BrandGlobals = () => null;
