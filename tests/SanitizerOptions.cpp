/// The address sanitizer asks for this before `main`; ASAN_OPTIONS comes on top.
///
/// The graphics driver is loaded at run time, so its thread-local storage lies on the heap. Where such a block happens
/// to start 16 bytes into a page, GCC 12's sanitizer takes those bytes for the block's bounds, and the search for leaks
/// crashes after a test that has passed. That search reaches the block anyway, as one of the dynamic linker's.
extern "C" const char* __asan_default_options()
{
    return "intercept_tls_get_addr=0";
}
