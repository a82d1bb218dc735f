/*
 * Counts the OneSave objects alive, so that nested ones save once, at the last one's end.
 */
#include "playerdata/OneSave.h"

#include "platform/base/Log.h"
#include "playerdata/Player.h"

OneSave::OneSave() { ++count; }

OneSave::~OneSave() {
  if (--count > 0 || !PersistentDataManager::Instance) return;
  CallGuarded("save", {}, [] { Player().Save(); });
}

bool OneSave::IsPostponing() { return count > 0; }
