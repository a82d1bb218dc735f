// What these libraries keep until the process ends is no leak of ours: the graphics driver, and what
// FluidSynth stands on. LeakSanitizer asks for it by this name.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium\nleak:libglib-2.0\n"; }
