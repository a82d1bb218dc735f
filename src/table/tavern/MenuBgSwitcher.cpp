/*
 * Gives a menu the sprites of the run's tavern once, when it starts, and only in GameScene with a
 * game state at hand; elsewhere the images stay as they are.
 */
#include "table/tavern/MenuBgSwitcher.h"

#include "platform/drawing/Image.h"
#include "platform/scenes/Scenes.h"
#include "playerdata/PersistentDataManager.h"

DESCRIBE(MenuBgSwitcher)

void MenuBgSwitcher::OnStarted() {
  const Ref<PersistentDataManager> player = PersistentDataManager::Instance;
  if (!player || !player->gameState || Scenes::Current() != "GameScene") return;
  // Ends each sprite's name: index 2 gives textBg2 and menuBgTop2.
  const std::string tavern = std::to_string(player->gameState->tavernIndex);
  for (const Ref<SceneObject>& text : FindAllByTag("textBgMenu"))
    text->Get<Image>()->SetSprite(menuBgAtlas.Find("textBg" + tavern));
  const std::pair<Ref<Image>, const char*> parts[] = {
      {topBg, "menuBgTop"}, {middleBg, "menuBgMiddle"}, {bottomBg, "menuBgBottom"}};
  for (const auto& [part, name] : parts)
    if (part) part->SetSprite(menuBgAtlas.Find(name + tavern));
}
