// Don't unload the graphics driver with the last context: it keeps memory in its own variables, which the sanitizer
// would then report as leaked.
#if __has_feature(address_sanitizer)
extern "C" int dlclose(void*) { return 0; }
#endif
