import { configure } from "@testing-library/react";

// Below the limit of a test, so that a failure names what was waited for.
configure({ asyncUtilTimeout: 20_000 });
