/*
 * Lays out a spell's looks side by side and marks the worn one. The item sets up a slot for each
 * look, either active or empty. A tapped slot stores and saves its look, then has the item move
 * the arrow and fade the other names.
 */
#include "collection/CollectionCardVariantItem.h"

#include "collection/SpellViews.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "table/board/Card.h"
#include "widgets/Completion.h"
#include "widgets/Jolt.h"

DESCRIBE(CollectionCardVariantSlot)
DESCRIBE(CollectionCardVariantItem)

void CollectionCardVariantSlot::Name(CardVariant variant, bool isOwned) {
  cardVariant = variant;
  variantText->SetText(Localization::Get(NameOf(variant) + ".name"));
  card->object->SetActive(isOwned);
  button->object->SetActive(isOwned);
  cardBg->SetActive(!isOwned);
}

void CollectionCardVariantSlot::Setup(CardAbility::CardName spell, CardVariant variant) {
  cardName = spell;
  Name(variant, true);
  ShowSpell(card, spell);
  ShowVariant(card, variant);
  button->onClick.Join(this, [this] { Select(); });
}

// Joins no handler and leaves cardName at none, as the hidden button cannot be tapped.
void CollectionCardVariantSlot::Disabled(CardVariant variant) { Name(variant, false); }

void CollectionCardVariantSlot::Select() {
  VariantsOf(cardName)->currentActiveVariant = cardVariant;
  Player().Save();
  collectionCardVariantItem->UpdateActiveVariant(this);
  for (const Ref<SceneObject>& touched : {card->object, variantText->object}) Jolt(touched, 0.3f, 0.2f);
}

void CollectionCardVariantItem::Setup(Held<UnlockedSpellCardVariantData> variants) {
  cardName->SetText(Localization::Get(NameOf(variants->CardName) + ".name"));
  for (int i = 0; i < variantSlots.Count(); ++i) {
    // Set before the slot can be tapped, because Select calls back through it.
    variantSlots[i]->collectionCardVariantItem = this;
    // The position is the look: slot 2 shows the value 2. Slots must follow the enum's order and
    // not outnumber its values.
    const auto variant = CollectionCardVariantSlot::CardVariant(i);
    if (variants->unlockedVariants.Contains(variant))
      variantSlots[i]->Setup(variants->CardName, variant);
    else
      variantSlots[i]->Disabled(variant);
  }
  // Indexes by the same rule, so the worn look needs a slot.
  UpdateActiveVariant(variantSlots[int(variants->currentActiveVariant)]);
  ShowCompletion(progressText, progressBar, variants->unlockedVariants.Count(), variantSlots.Count());
}

void CollectionCardVariantItem::UpdateActiveVariant(Ref<CollectionCardVariantSlot> chosen) {
  constexpr float faded = 0.2f;
  for (const Ref<CollectionCardVariantSlot>& slot : variantSlots)
    slot->variantText->SetAlpha(slot == chosen ? 1 : faded);
  // Positions are relative to the arrow's parent, so the card's world position is converted into
  // that space.
  const Vector3 place = selectionArrow->Parent()->WorldToLocal(chosen->card->object->Position());
  // The arrow starts 200 below the card and rises to 180 below: with place.y at 50, from -150 to
  // -130.
  selectionArrow->SetLocalPosition(place - Vector3(0, 200));
  TweenLocalY(selectionArrow, place.y - 180, 0.2f)->SetEase(Ease::OutBack);
}
