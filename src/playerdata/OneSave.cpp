#include "playerdata/OneSave.h"

#include "platform/base/Log.h"
#include "playerdata/PersistentDataManager.h"

OneSave::OneSave() { ++count; }

OneSave::~OneSave() {
  if (--count > 0 || !PersistentDataManager::Instance) return;
  CallGuarded("save", {}, [] { PersistentDataManager::Instance->Save(); });
}

bool OneSave::IsPostponing() { return count > 0; }
