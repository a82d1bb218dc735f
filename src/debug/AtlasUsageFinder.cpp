/*
 * Finds the users of an atlas by path: a picture belongs to it when its path begins with the
 * atlas's name and a slash. The pack is counted first, then the images below each root object are
 * searched, and each hit is logged with its full path.
 */
#include "debug/AtlasUsageFinder.h"

#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/drawing/PicturePack.h"
#include "platform/drawing/Pictures.h"

void AtlasUsageFinder::DumpUsersOfAtlas_InstanceMatch(const Atlas& atlas) {
  if (atlas.Name().empty()) return Log("[AtlasUsage] Atlas is null");
  // The slash keeps a group "Map" from matching the pictures of "MapAtlas".
  const std::string folder = atlas.Name() + "/";
  const auto sprites = std::ranges::count_if(
      Pictures::Pack().Pictures(), [&](const Picture& picture) { return picture.path.starts_with(folder); });
  Log("[AtlasUsage] (Instance) Atlas '" + atlas.Name() + "' contains " + std::to_string(sprites) +
      " sprites. Scanning scene...");
  bool isUsed = false;
  for (const Ref<SceneObject>& root : RootObjects())
    for (const Ref<Image>& image : root->GetAllBelow<Image>()) {
      if (!image->GetSprite().Path().starts_with(folder)) continue;
      isUsed = true;
      Log("[AtlasUsage] (Instance) Image uses '" + atlas.Name() + "': " + GetFullPath(image->object));
    }
  if (!isUsed) Log("[AtlasUsage] (Instance) No image uses '" + atlas.Name() + "'");
}

std::string AtlasUsageFinder::GetFullPath(const Ref<SceneObject>& object) {
  // Climbs to the root by calling itself on the parent, so the names come out from the top down.
  return (object->Parent() ? GetFullPath(object->Parent()) + "/" : "") + object->name;
}
