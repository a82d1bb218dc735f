/*
 * Shows an opened pack: its spells in rows and, above them, either the way to the bonus spell or
 * the progress in collecting looks. The bonus is the last spell of the pack, and bonusUnlocked
 * decides which part is shown. Unlocking it stores the change, plays the reveal and runs Display
 * again, so Display must be able to replace its own earlier content. While enabled, the menu also
 * redraws its cards when a look changes.
 */
#include "collection/CollectionDetailMenuCardUIController.h"

#include "collection/CardVariantChangeEvent.h"
#include "collection/CollectionButtons.h"
#include "collection/CollectionCardDetailviewItem.h"
#include "collection/CollectionMenuController.h"
#include "collection/SpellViews.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Player.h"
#include "reveals/CardUnlockMenuController.h"
#include "reveals/MenuNotificationController.h"
#include "table/board/Card.h"
#include "table/run/RunAccess.h"
#include "widgets/Completion.h"

DESCRIBE(CollectionDetailMenuCardUIController)

namespace {
using News = MenuNotificationData::MenuNotificationType;
bool IsOwned(SpellName spell) { return PlayerUnlocks().unlockedSpellCards.Contains(spell); }
}  // namespace

void CollectionDetailMenuCardUIController::OnCreated() {
  unlockButton->onClick.Join(this, [this] { UnlockBonus(); });
}
void CollectionDetailMenuCardUIController::OnEnabled() {
  CardVariantChangeEvent::OnMenuCardVariantChanged.Join(this, [this] { HandleOnMenuCardVariantChanged(); });
}
void CollectionDetailMenuCardUIController::OnDisabled() {
  CardVariantChangeEvent::OnMenuCardVariantChanged.Leave(this);
}

void CollectionDetailMenuCardUIController::Display(Held<CardCollectionPackData> pack,
                                                   Ref<CollectionMenuController> collectionMenu) {
  // Both parameters are taken by value, so CoUnlockBonus can pass these very members back in.
  cardCollectionPackData = std::move(pack);
  collectionMenuController = std::move(collectionMenu);
  headlineText->SetText(Localization::Get(NameOf(cardCollectionPackData->collectionPackName) + ".name"));
  const bool hasBonus = cardCollectionPackData->bonusUnlocked;
  progressUI->SetActive(!hasBonus);
  descUI->SetActive(hasBonus);
  ShowRibbon(headlineText, hasBonus);
  if (hasBonus)
    ShowVariants();
  else
    ShowWayToBonus();
  ShowCards();
  menuNotification->ShowFor([shown = cardCollectionPackData](const MenuNotificationData& news) {
    return news.menuNotificationType == News::bonusSpell &&
           news.cardCollectionPackName == shown->collectionPackName;
  });
}

void CollectionDetailMenuCardUIController::ShowWayToBonus() {
  const List<SpellName>& spells = cardCollectionPackData->collectionPackCardNames;
  // The order of the pack's list matters, and the list must not be empty.
  const SpellName bonus = spells.Last();
  bonusText->SetText(Localization::Get("collectionmenu.completetounlockcards") + "<br>" +
                     WithTitle(Localization::Get(NameOf(bonus) + ".name")));
  // The bonus itself is left out of the condition, since the button is what grants it. With five
  // spells the first four are enough, and the progress then reads 4 of 5.
  LetPress(unlockButton, spells.All([&](SpellName spell) { return spell == bonus || IsOwned(spell); }));
  ShowCompletion(bonusProgressText, bonusProgressBar, spells.CountOf(IsOwned), spells.Count());
}

void CollectionDetailMenuCardUIController::ShowVariants() {
  // Once the bonus is unlocked, news about it has no more use.
  RemoveNews();
  int owned = 0;
  const List<SpellName>& spells = cardCollectionPackData->collectionPackCardNames;
  for (const SpellName spell : spells)
    if (const auto variants = VariantsOf(spell)) owned += variants->unlockedVariants.Count();
  ShowCompletion(variantProgressText, variantProgressBar, owned,
                 ValuesOf<UnlockedSpellCardVariantData::CardVariant>().Count() * spells.Count());
}

void CollectionDetailMenuCardUIController::ShowCards() {
  DestroyChildren(scrollUI->content);
  // Emptied together with the rows, or a changed look would be drawn on cards that are gone.
  displayCards.Clear();
  const Sprite closed = Sprite::Load("Packs/" + NameOf(cardCollectionPackData->collectionPackName));
  bonusPack->SetSprite(closed);
  for (const SpellName spell : cardCollectionPackData->collectionPackCardNames) {
    const auto row = Create<CollectionCardDetailviewItem>(cardRow, scrollUI->content);
    row->collectionDetailMenuController = object->GetInParents<Menu>();
    row->cardPack->SetSprite(closed);
    row->Setup(spell, VariantsOf(spell));
    // The hint on where to find a spell is left off the owned ones and the bonus, which comes from
    // the button above.
    row->where->SetActive(!IsOwned(spell) && spell != cardCollectionPackData->collectionPackCardNames.Last());
    // Every row adds its card, owned or not, so the last entry is the bonus card.
    displayCards.Add(row->card);
  }
}

// ---------------------------------------------------------------- the bonus card

void CollectionDetailMenuCardUIController::UnlockBonus() {
  // Blocks a second tap, which would start the unlocking twice.
  unlockButton->SetInteractable(false);
  RemoveNews();
  Start(this, CoUnlockBonus());
}

Co CollectionDetailMenuCardUIController::CoUnlockBonus() {
  const SpellName bonus = cardCollectionPackData->collectionPackCardNames.Last();
  // Unlocked and saved before the reveal, so leaving during the animation does not lose the spell.
  cardCollectionPackData->bonusUnlocked = true;
  PlayerUnlocks().UnlockSpellCard(bonus, true);
  Player().Save();
  const Ref<CardUnlockMenuController> reveal = Create<CardUnlockMenuController>(cardUnlockMenu);
  reveal->Display(bonus);
  // Waits until the reveal has opened or is gone; without the second case, closing it early would
  // leave this waiting for good.
  co_await Until([reveal] { return !reveal || reveal->isOpened; });
  // Rebuilds the rows while the reveal is still up, so that the bonus card is in place when it
  // closes.
  Display(cardCollectionPackData, collectionMenuController);
  if (collectionMenuController) collectionMenuController->UpdateOverviewItem(cardCollectionPackData);
  co_await Until([reveal] { return !reveal; });
  // Looked up only now, because Display has replaced the earlier rows.
  const Ref<SceneObject> row = scrollUI->content->Children().Last();
  scrollUI->ShowChild(row);
  LetShine(displayCards.Last()->object, row);
}

// ---------------------------------------------------------------- what changes meanwhile

void CollectionDetailMenuCardUIController::RemoveNews() {
  // News of a bonus is told apart by its pack, so no spell is named.
  Player().RemoveMenuNotification(News::bonusSpell, SpellName::none,
                                  cardCollectionPackData->collectionPackName);
}

void CollectionDetailMenuCardUIController::HandleOnMenuCardVariantChanged() {
  for (const Ref<Card>& card : displayCards) ShowChosenVariant(card);
}
