/*
 * Fills one entry of a hero's spell list with the card, its name and its description, and dims it
 * when the board already counts that spell as discovered.
 */
#include "table/screens/InventoryMenuItemController.h"

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/GameDataManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"

DESCRIBE(InventoryMenuItemController)

void InventoryMenuItemController::Setup(SpellName spellCardName, bool wasOpenedFromDraft) {
  object->SetLocalScale(1);
  const Held<CardAbility> spell = GameDataManager::Instance->GetCardAbilityWithName(spellCardName);
  spellCard->Setup(New<CardData>(CardClass::spell, spell), false);
  nameText->SetText(Localization::Get(NameOf(spellCardName) + ".name"));
  spellDescText->SetText(TextUtility::GetCardAbilityDescWithoutName(spell));
  // These tests run from left to right, so Board() is asked only when a GameController exists and
  // no draft opened the list.
  if (wasOpenedFromDraft || !GameController::Instance || !Board().discoveredSpells.Contains(spellCardName))
    return;
  spellCard->cardUI->ToggleCardOverlay(true, 0.5f);
  for (const Ref<Text>& text : {nameText, spellDescText}) text->SetAlpha(0.5f);
}
