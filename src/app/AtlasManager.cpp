/*
 * Keeps a list of the atlases in use, each entered once and announced when it is new. Unloading
 * takes the entry out first, waits for the end of the frame and then makes the renderer forget its
 * pictures.
 */
#include "app/AtlasManager.h"

#include "platform/drawing/Renderer.h"

DESCRIBE(AtlasManager)

Atlas AtlasManager::LoadAtlasByName(const std::string& atlasName) {
  const Atlas atlas(atlasName);
  if (currentLoadedAtlases.Contains(atlas)) return atlas;
  currentLoadedAtlases.Add(atlas);
  onAtlasRegistered.Raise(atlas);
  return atlas;
}

void AtlasManager::RequestAtlas(const std::string& tag, const std::function<void(Atlas)>& callback) {
  callback(LoadAtlasByName(tag));
}

Co AtlasManager::CoUnloadAtlasByName(std::string atlasName) {
  const int index = currentLoadedAtlases.IndexOf(Atlas(atlasName));
  if (index < 0) co_return;
  currentLoadedAtlases.RemoveAt(index);
  co_await FrameEnd();
  Renderer::Get().ForgetPictures();  // what is still seen comes back by itself
}

void AtlasManager::UnloadAllAtlasses() {
  // Goes over a copy, because each coroutine removes its entry from the list itself.
  for (const Atlas& atlas : List<Atlas>(currentLoadedAtlases)) Start(this, CoUnloadAtlasByName(atlas.Name()));
}
