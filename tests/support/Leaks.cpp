// What these libraries keep until the process ends is no leak of ours: the graphics driver, what FluidSynth
// stands on, and the C library, which keeps where it has found a country. LeakSanitizer asks for it by this
// name.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium\nleak:libglib-2.0\nleak:argz_add_sep\n";
}
