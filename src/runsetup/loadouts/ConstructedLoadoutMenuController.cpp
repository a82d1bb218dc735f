#include "runsetup/loadouts/ConstructedLoadoutMenuController.h"

#include "platform/touch/Button.h"
#include "platform/touch/Layout.h"
#include "runsetup/loadouts/ConstructedLoadoutHeroItemController.h"
#include "runsetup/loadouts/Loadouts.h"

DESCRIBE(ConstructedLoadoutMenuController, scrollUI, closeButton, areaCloseButton)

void ConstructedLoadoutMenuController::Display(Ref<SceneObject> previousMenu, GameMode::Mode newMode,
                                               HeroData::HeroName heroName) {
  lastOpenedMenu = std::move(previousMenu);
  mode = newMode;
  for (const Ref<Button>& button : {closeButton, areaCloseButton})
    button->onClick.Join(this, [this] { Close(); });
  Loadouts::CreateMissing(mode, heroName);
  int index = 0;
  for (const Held<ConstructedDeck>& deck : Loadouts::Of(mode, heroName)) {
    if (index == Loadouts::count) break;
    const Ref<ConstructedLoadoutHeroItemController> row =
        Create<ConstructedLoadoutHeroItemController>(ConstructedLoadoutHeroItemPrefab, scrollUI->content);
    row->LoadoutMenuController = this;
    row->Setup(deck, index++);
  }
  Open("ConstructedLoadoutMenu", closeButton);
}
