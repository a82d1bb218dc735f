/*
 * Listens to AtlasManager while enabled and logs each group it registers. For a name in
 * scanAtlasNames it also starts a coroutine, which has AtlasUsageFinder search the scene once a
 * frame.
 */
#include "debug/AtlasLoadLogger.h"

#include "app/AtlasManager.h"
#include "debug/AtlasUsageFinder.h"
#include "platform/base/Log.h"

DESCRIBE(AtlasLoadLogger)

void AtlasLoadLogger::OnCreated() { object->SurviveSceneLoads(); }

void AtlasLoadLogger::OnEnabled() {
  AtlasManager::onAtlasRegistered.Join(this, [this](const Atlas& atlas) { OnAtlasRegistered(atlas); });
}

void AtlasLoadLogger::OnDisabled() { AtlasManager::onAtlasRegistered.Leave(this); }

void AtlasLoadLogger::OnAtlasRegistered(const Atlas& atlas) {
  Log("[Atlas] Registered: " + atlas.Name());
  if (scanAtlasNames.Contains(atlas.Name())) Start(this, CoTrackAtlasUsers(atlas, scanFramesAfterRegister));
}

// Takes the atlas by value: a reference might not outlive the first wait.
Co AtlasLoadLogger::CoTrackAtlasUsers(Atlas atlas, int frames) {
  do {
    AtlasUsageFinder::DumpUsersOfAtlas_InstanceMatch(atlas);
    co_await NextFrame();
  } while (--frames > 0);
}
