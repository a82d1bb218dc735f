/*
 * Shows a pack in the collection's overview, with one holder for each spell and the count of owned
 * ones. Setup fills the holders and the notification filter. While the item is enabled it listens
 * for changed looks and redraws the owned cards, and Select opens the pack's detail menu.
 */
#include "collection/CollectionCardOverviewItemController.h"

#include "collection/CardVariantChangeEvent.h"
#include "collection/CollectionMenuController.h"
#include "collection/SpellViews.h"
#include "platform/drawing/Image.h"
#include "platform/text/Text.h"
#include "playerdata/MenuNotificationData.h"
#include "playerdata/Unlocks.h"
#include "reveals/MenuNotificationController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/run/RunAccess.h"

DESCRIBE(CollectionCardOverviewCardItem)
DESCRIBE(CollectionCardOverviewItemController)

void CollectionCardOverviewCardItem::Setup(SpellName spell, bool isOwned) {
  lockIcon->SetActive(!isOwned);
  print->object->SetActive(!isOwned);
  card->object->SetActive(isOwned);
  // Returns before ShowSpell, so a card that is not owned gets no data here; the redraw below
  // relies on that.
  if (!isOwned) return print->SetSprite(CardUI::LoadSpriteWithName(NameOf(spell), "Card/"));
  ShowSpell(card, spell);
  card->object->SetLocalScale(0.6f);
  // Name and value are hidden on the reduced card.
  for (const Ref<Text>& text : {card->cardUI->cardNameText, card->cardUI->valueText})
    text->object->SetActive(false);
}

void CollectionCardOverviewItemController::Setup(Held<CardCollectionPackData> pack) {
  cardCollectionPack = std::move(pack);
  const List<SpellName>& spells = cardCollectionPack->collectionPackCardNames;
  const auto isOwned = [](SpellName spell) { return PlayerUnlocks().unlockedSpellCards.Contains(spell); };
  ShowPack(NameOf(cardCollectionPack->collectionPackName), spells.CountOf(isOwned), spells.Count());
  // Holders are matched to spells by position, so there must be at least as many holders as
  // spells.
  for (int i = 0; i < spells.Count(); ++i) collectionCardHolders[i]->Setup(spells[i], isOwned(spells[i]));
  // The filter holds the pack itself and so needs nothing from this item.
  menuNotification->ShowFor([pack = cardCollectionPack](const MenuNotificationData& news) {
    using enum MenuNotificationData::MenuNotificationType;
    // News of a bonus names the pack, news of a look names the spell, so the latter is looked up
    // among the pack's spells.
    return (news.menuNotificationType == bonusSpell &&
            news.cardCollectionPackName == pack->collectionPackName) ||
           (news.menuNotificationType == variantSpell &&
            pack->collectionPackCardNames.Contains(news.spellName));
  });
}

void CollectionCardOverviewItemController::OnEnabled() {
  CardVariantChangeEvent::OnMenuCardVariantChanged.Join(this, [this] { HandleOnMenuCardVariantChanged(); });
}
void CollectionCardOverviewItemController::OnDisabled() {
  // The event is static and outlives this item, so each Join needs its Leave.
  CardVariantChangeEvent::OnMenuCardVariantChanged.Leave(this);
}

void CollectionCardOverviewItemController::HandleOnMenuCardVariantChanged() {
  for (const Ref<CollectionCardOverviewCardItem>& holder : collectionCardHolders)
    if (holder->card->cardData) ShowChosenVariant(holder->card);
}

void CollectionCardOverviewItemController::Select() {
  collectionMenuController->OpenDetailMenu(cardCollectionPack);
}
