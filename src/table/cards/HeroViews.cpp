/*
 * Fills existing card and item views with the data of a hero. `ShowHero` wraps the hero in new
 * card data, while `ShowHerosOwn` looks up the spell and item by the names the hero carries; that
 * needs `GameDataManager::Instance` to be there.
 */
#include "table/cards/HeroViews.h"

#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/GameDataManager.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/items/InventoryItem.h"

std::string NameOfHero(HeroData::HeroName heroName) { return Localization::Get(NameOf(heroName) + ".name"); }

void ShowHero(const Ref<Card>& card, const Held<HeroData>& heroData) {
  const Held<CardData> data = New<CardData>();
  data->heroData = heroData;
  card->Setup(data, false);
  CardUI& view = *card->cardUI;
  // The name of the enum value is also the name of the picture, so renaming one means renaming the
  // other.
  view.cardImageHero->SetSprite(CardUI::LoadSpriteWithName(NameOf(heroData->heroName), "Card/"));
  // Follows `Setup`, so that the blanked numbers are what remains.
  view.SetDamageDisplay(0);
  view.cardGoldUnderlay->object->SetActive(false);
  view.cardHealthUnderlay->object->SetActive(false);
  for (const Ref<Text>& text : {view.goldText, view.healthText}) text->SetText("");
}

void ShowHerosOwn(const Ref<Card>& spellCard, const Ref<InventoryItem>& item,
                  const Held<HeroData>& heroData) {
  const GameDataManager& data = *GameDataManager::Instance;
  spellCard->Setup(
      New<CardData>(CardData::CardClass::spell, data.GetCardAbilityWithName(heroData->heroCardName)), false);
  item->Setup(data.GetInventoryItemDataFromName(heroData->heroItemName));
}
