/*
 * Waiting for the disk does nothing here and returns at once.
 */
#include "platform/Files.h"
void Files::WaitForDisk() {}
