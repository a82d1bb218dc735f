/*
 * Shows one slot of the spell editor, filled or empty, and passes a tap on to the menu. The slot
 * doesn't empty itself: Select asks the menu to remove the spell, and the menu then calls Take
 * with nothing, so slot, list and deck change together. Setup must come first, because it stores
 * the menu that Select needs.
 */
#include "runsetup/loadouts/CardConstructedMenuItemController.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/GameDataManager.h"
#include "runsetup/loadouts/CardConstructedMenuController.h"
#include "widgets/Jolt.h"

DESCRIBE(CardConstructedMenuItemController)

std::string NameOfSpell(const CardAbility& cardAbility) {
  return Localization::Get(NameOf(cardAbility.cardName) + ".name");
}

void CardConstructedMenuItemController::Setup(Ref<CardConstructedMenuController> menu) {
  constructedMenu = std::move(menu);
  Get<Button>()->onClick.Join(this, [this] { Select(); });
  UpdateItem();
}

void CardConstructedMenuItemController::Take(Held<CardAbility> spell) {
  cardAbility = std::move(spell);
  UpdateItem();
}

void CardConstructedMenuItemController::UpdateItem() {
  if (cardAbility)
    ShowFilled(cardNameText, NameOfSpell(*cardAbility), "cardRemoveIcon",
               GameDataManager::Instance->IsHeroCard(cardAbility));
  else
    ShowEmpty(cardNameText, "constructedmenu.addcard", "cardAddIcon");
}

void CardConstructedMenuItemController::Bounce() { Jolt(object); }

void CardConstructedMenuItemController::Select() {
  // There is nothing to take out of an empty slot, so a tap just draws it again.
  if (!cardAbility) return UpdateItem();
  Bounce();
  // The hero's own spell can't be removed; tapping it shows its description instead.
  if (GameDataManager::Instance->IsHeroCard(cardAbility))
    constructedMenu->UpdateSpellDesc(cardAbility);
  else
    constructedMenu->RemoveSpellCard(cardAbility);
}
