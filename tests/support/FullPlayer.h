#pragma once

class RunFixture;

// The player whose save is the largest there can be, for tests of what it costs and of menus full of things.

void OwnCollection();  // all spells and items but the heroes' own, and nothing that follows from them
void OwnEverything();  // and heroes, looks, art and achievements, with ten wins in every mode and difficulty
void KeepARunInEveryMode(RunFixture& run);  // each a few moves old, in every variant of `standard`, too
