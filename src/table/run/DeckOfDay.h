#pragma once

// In a day's game each deck has luck of its own, the same for everybody, whatever was drawn on the way to it.
// Called before a deck's drafts; other runs go on with the luck they have.
void SeedDeckOfDay();
