/*
 * Lets the player mark one spell or item of the current challenge and strikes it out when he
 * confirms. Display fills the views through Setup, joins the buttons and opens the menu. Each tap
 * on a place that is still filled ends in Select, which keeps at most one index set across both
 * lists and refreshes the confirm button and the text. Confirm turns that index into a name on the
 * challenge's removed list and saves, while Close leaves the challenge as it is. Both end by
 * setting the flag that the opener waits for.
 */
#include "live/challenges/ChallengesBareBoneDraftMenuController.h"

#include "collection/SpellViews.h"
#include "live/challenges/ChallengesHeroItemController.h"
#include "live/challenges/ChallengesRemoveIconController.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/board/Card.h"
#include "table/cards/HeroViews.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryItem.h"
#include "widgets/Jolt.h"

DESCRIBE(ChallengesBareBoneDraftMenuController)

void ChallengesBareBoneDraftMenuController::Display() {
  Setup();
  confirmButton->onClick.Join(this, [this] { Confirm(); });
  for (int i = 0; i < spellButtons.Count(); ++i)
    spellButtons[i]->onClick.Join(this, [this, i] { SelectSpellCardWithIndex(i); });
  for (int i = 0; i < itemButtons.Count(); ++i)
    itemButtons[i]->onClick.Join(this, [this, i] { SelectItemWithIndex(i); });
  Open("ChallengesBareBonesDraftMenu");
}

void ChallengesBareBoneDraftMenuController::Setup() {
  const GameDataManager& data = *GameDataManager::Instance;
  isDone = selectionCanceled = false;
  challengeData = ChallengesManager::Current();
  const ChallengeData& challenge = *challengeData;
  ShowHero(heroCard, data.GetHeroDataFromHeroName(challenge.HeroName));
  // What was given up earlier has left its place empty.
  for (int i = 0; i < spellCards.Count(); ++i) {
    // A view keeps the index of its name, and a removed name leaves a gap instead of moving the
    // rest up. With names A, B, C and B removed, views 0 and 2 show and view 1 is hidden. Select
    // and Confirm rely on this, since they use the index of the view to look up the name.
    const bool isThere = i < challenge.heroCardNames.Count() &&
                         !challenge.removedCardNames.Contains(challenge.heroCardNames[i]);
    spellCards[i]->object->SetActive(isThere);
    removeIconsCard[i]->object->SetActive(isThere);
    if (!isThere) continue;
    ShowChallengeSpell(spellCards[i], challenge.heroCardNames[i]);
    removeIconsCard[i]->Toggle(false);
  }
  for (int i = 0; i < Items.Count(); ++i) {
    const bool isThere = i < challenge.heroItemNames.Count() &&
                         !challenge.removedItemNames.Contains(challenge.heroItemNames[i]);
    Items[i]->object->SetActive(isThere);
    removeIconsItem[i]->object->SetActive(isThere);
    if (!isThere) continue;
    Items[i]->Setup(data.GetInventoryItemDataFromName(challenge.heroItemNames[i]));
    removeIconsItem[i]->Toggle(false);
  }
  UpdateConfirmButton();
}

// ---------------------------------------------------------------- the choice

void ChallengesBareBoneDraftMenuController::SelectSpellCardWithIndex(int index) {
  // A hidden view may stand for a removed name or for an index past the end of the names. Chosen
  // and Confirm read the name without checking the range, so such an index must not get through
  // here.
  if (spellCards[index]->object->IsSwitchedOn())
    Select(index, currentSelectedCard, removeIconsCard[index], spellCards[index]->object);
}

void ChallengesBareBoneDraftMenuController::SelectItemWithIndex(int index) {
  if (Items[index]->object->IsSwitchedOn())
    Select(index, currentSelectedItem, removeIconsItem[index], Items[index]->object);
}

void ChallengesBareBoneDraftMenuController::Select(int index, int& selected,
                                                   const Ref<ChallengesRemoveIconController>& cross,
                                                   const Ref<SceneObject>& view) {
  Jolt(view, 0.3f, 0.3f);
  // This has to be read before both indexes are reset, because the reference leads to one of them.
  // With spell 2 chosen, a second tap on it clears the choice; a tap on item 0 clears the spell
  // and sets the item index to 0.
  const bool isTakenBack = selected == index;
  DisableAllSelections();
  currentSelectedCard = currentSelectedItem = -1;
  if (!isTakenBack) {
    cross->Toggle(true);
    selected = index;
  }
  UpdateConfirmButton();
}

void ChallengesBareBoneDraftMenuController::DisableAllSelections() {
  // Both lists are cleared, as a choice in one also ends a choice in the other.
  for (const auto* crosses : {&removeIconsCard, &removeIconsItem})
    for (const Ref<ChallengesRemoveIconController>& cross : *crosses)
      if (cross->isActive) cross->Toggle(false);
}

void ChallengesBareBoneDraftMenuController::UpdateConfirmButton() {
  // Index 0 is a valid choice; -1 stands for none.
  const bool isChosen = currentSelectedCard >= 0 || currentSelectedItem >= 0;
  confirmButton->SetInteractable(isChosen);
  confirmButtonText->SetAlpha(isChosen ? 1 : 0.2f);
  chosenText->SetText(Chosen());
}

// The pictures alone would leave him to guess what he gives up.
std::string ChallengesBareBoneDraftMenuController::Chosen() const {
  if (currentSelectedCard >= 0) {
    const CardAbility::CardName spell = challengeData->heroCardNames[currentSelectedCard];
    return WithTitle(
        TextUtility::GetCardAbilityDesc(GameDataManager::Instance->GetCardAbilityWithName(spell)), true);
  }
  if (currentSelectedItem >= 0)
    return WithTitle(TextUtility::GetItemDesc(challengeData->heroItemNames[currentSelectedItem]), true);
  return "";
}

// ---------------------------------------------------------------- the answer

void ChallengesBareBoneDraftMenuController::Confirm() {
  // If the menu may not begin to close, nothing is added or saved. This must stay ahead of the
  // additions, or a repeated call could enter the same name twice.
  if (!BeginToClose()) return;
  if (currentSelectedCard >= 0)
    challengeData->removedCardNames.Add(challengeData->heroCardNames[currentSelectedCard]);
  if (currentSelectedItem >= 0)
    challengeData->removedItemNames.Add(challengeData->heroItemNames[currentSelectedItem]);
  // Saving comes after the lists have changed and before the flag is set, so whoever waits for the
  // flag finds the loss already recorded.
  Player().Save();
  isDone = true;
  SlideOut();
}

void ChallengesBareBoneDraftMenuController::Close() {
  if (!BeginToClose()) return;
  // Giving up also counts as done, or the opener would wait on; the second flag tells the two
  // endings apart.
  isDone = selectionCanceled = true;
  SlideOut();
}
