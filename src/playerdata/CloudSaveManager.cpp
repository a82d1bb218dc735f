/*
 * Asking for an upload returns at once and changes nothing.
 */
#include "playerdata/CloudSaveManager.h"

DESCRIBE(CloudSaveManager)

void CloudSaveManager::SaveCloudState() {}
