// The graphics driver keeps memory in its own variables. Were it unloaded with the last context, the sanitizer would
// report all of that as leaked.
#if __has_feature(address_sanitizer)
extern "C" int dlclose(void*) { return 0; }
#endif
