// What the sanitizers read in every program that has the engine.

// GCC 12's leak checker misreads the graphics driver's thread-local block when that begins 16 bytes into a
// page, which is so in one run of some hundred, and ends with "a fatal error".
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// What the graphics driver keeps for itself.
extern "C" const char* __lsan_default_suppressions() { return "leak:swrast_dri.so"; }
