import { useEffect, useState } from "react";

/** An address under which the page can show a file. */
export function useObjectUrl(file: Blob | undefined): string | undefined {
  const [url, setUrl] = useState<string>();
  useEffect(() => {
    const next = file && URL.createObjectURL(file);
    setUrl(next);
    return next ? () => URL.revokeObjectURL(next) : undefined;
  }, [file]);
  return url;
}
