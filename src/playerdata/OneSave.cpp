#include "playerdata/OneSave.h"

#include "platform/base/Log.h"
#include "playerdata/PersistentDataManager.h"

OneSave::OneSave() { ++count; }

OneSave::~OneSave() {
  if (--count > 0 || isGivenUp || !PersistentDataManager::Instance) return;
  CallGuarded("save", {}, [] { PersistentDataManager::Instance->Save(); });
}

void OneSave::GiveUp() { isGivenUp = true; }

bool OneSave::IsPostponing() { return count > 0; }
