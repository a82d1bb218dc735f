#pragma once

// Makes the player one who owns that part of everything there is to collect, 0 to 1, for looking at menus and
// measuring them. With a part of it some packs are full, some wait for their bonus, and some are empty.
void OwnShareOfCollection(float share);
