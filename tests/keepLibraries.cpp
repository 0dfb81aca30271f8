// Linked into sanitized builds: libraries stay loaded, so that the leaks they leave behind still have a name to be suppressed by.
extern "C" int dlclose(void*) { return 0; }
