#pragma once

class RunFixture;

// The player whose save is the largest there can be, for tests of what it costs and of menus full of things.

void OwnEverything();                       // and have won every mode at every difficulty, ten times
void KeepARunInEveryMode(RunFixture& run);  // each a few moves old, in every variant of `standard`, too
