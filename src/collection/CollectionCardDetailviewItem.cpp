/*
 * Fills one spell's row in an opened pack. Whether the player owns the spell is read from the
 * variants record alone: with one, the row shows card, description and an active button; without,
 * the wrapped pack and the name. The button leads to the menu of the spell's looks.
 */
#include "collection/CollectionCardDetailviewItem.h"

#include "app/Menu.h"
#include "collection/CollectionButtons.h"
#include "collection/CollectionCardVariantMenuController.h"
#include "collection/SpellViews.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "reveals/MenuNotificationController.h"
#include "table/board/Card.h"
#include "table/cards/TextUtility.h"
#include "widgets/Completion.h"

DESCRIBE(CollectionCardDetailviewItem)

using News = MenuNotificationData::MenuNotificationType;

void CollectionCardDetailviewItem::Setup(CardAbility::CardName spell,
                                         Held<UnlockedSpellCardVariantData> variants) {
  unlockedSpellCardVariantData = std::move(variants);
  const bool isOwned = bool(unlockedSpellCardVariantData);
  ShowSpell(card, spell);
  card->object->SetActive(isOwned);
  cardPack->object->SetActive(!isOwned);
  // Reads the ability from the card's data, so ShowSpell has to come first.
  descText->SetText(WithTitle(isOwned ? TextUtility::GetCardAbilityDesc(card->cardData->cardAbility)
                                      : Localization::Get(NameOf(spell) + ".name")));
  // Also keeps DisplayVariantMenu from running without a variants record, which it reads
  // unchecked.
  LetPress(openButton, isOwned);
  openButton->onClick.Join(this, [this] { DisplayVariantMenu(); });
  ShowCompletion(progressText, progressBar,
                 isOwned ? unlockedSpellCardVariantData->unlockedVariants.Count() : 0,
                 ValuesOf<UnlockedSpellCardVariantData::CardVariant>().Count());
  // Captures copies, so the filter does not depend on the row's later state.
  menuNotification->ShowFor([isOwned, spell](const MenuNotificationData& news) {
    return isOwned && news.menuNotificationType == News::variantSpell && news.spellName == spell;
  });
}

void CollectionCardDetailviewItem::DisplayVariantMenu() {
  const CardAbility::CardName spell = unlockedSpellCardVariantData->CardName;
  // Opening the menu counts as having seen the news about this spell's looks.
  Player().RemoveMenuNotification(News::variantSpell, spell);
  CreateAfter<CollectionCardVariantMenuController>(collectionDetailMenuController, variantMenu)
      ->Display(spell);
}
