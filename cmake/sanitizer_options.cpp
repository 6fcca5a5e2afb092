// The sanitizers' runtime guesses where a loaded library's thread-local storage lies (the graphics driver has some),
// and guesses wrong when the block happens to begin 16 bytes into a page: the search for leaks then crashes at exit.
// Without the guess it still finds those blocks, as allocations of the dynamic linker.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
