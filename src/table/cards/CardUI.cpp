/*
 * Gives a card its looks: pictures, materials, texts, icons, damage and stickers. SetupUI is the
 * full pass: it clears what earlier use left behind, picks the picture from the general to the
 * special, chooses the materials and ends with UpdateUI. UpdateUI alone is enough when a value or
 * the health has changed. Both read the Card, but some results are written back to it, such as the
 * chosen cardType, isHidden and the value of a consumed card. SetupUI needs cardData; UpdateUI
 * does without and then shows nothing new.
 */
#include "table/cards/CardUI.h"

#include <cmath>

#include "app/LoadManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/PersistentDataManager.h"
#include "table/board/Card.h"
#include "table/cards/RotateCardHighlight.h"
#include "table/cards/TextUtility.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/spells/StickerController.h"

DESCRIBE(CardUI)

namespace {

constexpr const char* art = "Card/";

// Cards are also shown outside a run. RunHero reads the current game, so it is asked only after
// this has said yes.
bool IsInRun() { return LoadManager::Instance && LoadManager::Instance->GetCurrentScene() == "GameScene"; }
HeroName RunHero() { return CurrentGame().heroData->heroName; }

void SetOn(const Ref<Image>& image, bool isOn) { image->object->SetActive(isOn); }
void Show(const Ref<Image>& image, const std::string& name) {
  image->SetSprite(CardUI::LoadSpriteWithName(name, art));
}
void ShowNative(const Ref<Image>& image, const std::string& name) {
  Show(image, name);
  image->SetNativeSize();
}
// The tint flag lets the icon take the color of its text, which is how SetTint colors icons too.
std::string Icon(int index) {
  return "<sprite=\"card_icon_template\" index=" + std::to_string(index) + " tint=1>";
}
Color Tag(const char* tag) { return TextUtility::HexToColor(TextUtility::GetColorByTag(tag)); }

// Monsters look as dangerous as they are.
const char* ArtBand(int value) {
  // Values of 8 and more are tier3, and so are 0 and less, since they fit neither range.
  return value >= 1 && value <= 3 ? "tier1" : value >= 4 && value <= 7 ? "tier2" : "tier3";
}

// For value 5 the band is tier2: one of the unlocked monster cards from active sets whose type
// name starts with tier2 is drawn at random. If there is none, it is tier2_1.
CardType PickMonsterArt(int value) {
  const std::string band = ArtBand(value);
  List<CardType> types;
  for (const Held<CustomCardSetData>& set : PlayerUnlocks().customCardSets)
    for (const Held<CustomCardData>& custom : set->customCardData)
      if (set->isActive && custom->isUnlocked && custom->cardClass == CardClass::monster &&
          NameOf(custom->cardType).starts_with(band))
        types.Add(custom->cardType);
  return types.IsEmpty() ? EnumExtensions::ToEnum<CardType>(band + "_1") : ListExtensions::GetRandom(types);
}

// The picture for a card whose type nobody has set. Classes that aren't listed get none and so
// keep the picture SetupUI has found by class.
CardType DefaultType(CardClass cardClass, int value) {
  using enum CardData::CardType;
  switch (cardClass) {
    case CardClass::sword:
      return value < 2 ? sword_1 : sword_6;
    case CardClass::shield:
      return shield_7;
    case CardClass::potion:
      // Values outside 1 to 6 end at potion_3, 0 included.
      return value >= 1 && value <= 3 ? potion_1 : value >= 4 && value <= 6 ? potion_2 : potion_3;
    case CardClass::coin:
      return coin_1;
    case CardClass::currency:
      return vevozo;
    case CardClass::treasure:
      return value == 2 ? treasure2 : value == 1 ? treasure1 : treasure3;
    default:
      return none;
  }
}

}  // namespace

Sprite CardUI::LoadSpriteWithName(const std::string& name, const std::string& path) {
  // The two are simply joined, so the path has to end with its slash.
  return Sprite::Load(path + name);
}

// ---------------------------------------------------------------- as good as new

void CardUI::OnTaken() {
  StopTweens(object);
  // A flip cut short would leave this set, and CoToggleCardSide would then refuse to turn the card
  // up.
  isTurningUp = false;
  for (const Ref<Image>& image : {cardBack, cardBg, cardShadow, cardImage, cardOverlay, cardStatusIcon,
                                  cardGoldUnderlay, cardHealthUnderlay, cardBossBorder}) {
    StopTweens(image);
    // Takes away the material a dissolve has used up. Each image gets a copy, so the next effect
    // stays on this card.
    image->SetMaterial(spriteRenderMat ? spriteRenderMat->Copy() : nullptr);
  }
  cardTexts = {valueText, healthText, iconText, goldText, cardNameText};
  for (const Ref<Text>& text : cardTexts) {
    StopTweens(text);
    // A card that dissolved face down has had its texts switched off, and cardImage with them.
    text->object->SetActive(true);
  }
  SetOn(cardImage, true);
  SetOn(cardBossBorder, false);
  // Ends in UpdateUI, which returns early while the card has no data; the card itself has to be
  // set already.
  ToggleCardSide(false);
}

// ---------------------------------------------------------------- the face

void CardUI::SetupUI() {
  for (const Ref<Text>& text : {valueText, healthText, goldText}) text->SetText("");
  SetOn(cardGoldUnderlay, false);
  SetOn(cardHealthUnderlay, false);
  for (const Ref<Image>& image : {cardBack, cardBg, cardShadow, cardImage, cardOverlay, cardStatusIcon,
                                  cardImageHero, cardBossBorder, legendaryHeroBg, legendaryHeroOverlay})
    image->SetAlpha(1);
  // The fades leave the texts at 0, and SetTint keeps whatever alpha it finds, so without this
  // they would stay unseen.
  for (const Ref<Text>& text : {valueText, healthText, iconText, goldText, cardNameText}) text->SetAlpha(1);
  object->SetLocalScale(1);
  cardShadow->object->SetLocalPosition({5, -5});
  StopTweens(cardOverlay);  // it may still be growing dim
  cardOverlay->SetAlpha(0);
  // Off first: if the card still bears the mark, UpdateUI at the end lets it grow anew.
  ToggleDeathMark(false);
  Show(cardBack, "cardBack");
  Show(cardBg, "cardBg");
  for (const Ref<Image>& image : {cardImageHero, cardBossBorder, legendaryHeroBg, legendaryHeroOverlay})
    SetOn(image, false);
  SetDamageDisplay(0);

  const CardData& data = *card->cardData;
  bool isAnimated = false;
  if (card->cardClass == CardClass::hero) {
    SetupHero();
  } else if (card->cardClass <= CardClass::obstacle) {
    // The first guess, by class; bosses, spells with a picture of their own and the card type
    // replace it below.
    ShowNative(cardImage, NameOf(card->cardClass) + "Image");
    if (data.cardBossType != BossType::none) {
      ShowNative(cardImage, NameOf(data.cardBossType));
      SetOn(cardBossBorder, true);
    }
    if (card->cardClass == CardClass::spell && data.cardAbility) {
      const Sprite own = LoadSpriteWithName(NameOf(data.cardAbility->cardName), art);
      cardImage->SetSprite(own ? own : LoadSpriteWithName("spellImage", art));
    }
  }
  // Monsters draw their art before the defaults are filled in, and the hero's weapon comes after
  // them, so it wins over the default sword or shield.
  if (card->isMonsterCard() && !card->isBoss()) isAnimated = SetupMonsterArt();
  if (card->cardType == CardType::none) card->cardType = DefaultType(card->cardClass, card->value);
  SetupHeroWeapon();
  if (card->cardType != CardType::none) Show(cardImage, NameOf(card->cardType));

  const Held<HeroProgressionData> progress =
      data.heroData && data.heroData->heroName != HeroName::Knight && card->cardClass == CardClass::hero
          ? PlayerUnlocks().ProgressionOf(data.heroData->heroName)
          : nullptr;
  const bool hasOwnSkin = progress && progress->customHeroSkinActive;
  // For a hero with progress the skin decides. A true here keeps CheckSpellCardVariant from
  // putting the normal materials over the legendary ones.
  if (progress) isAnimated = hasOwnSkin;
  // The sprite may have changed since the size was last taken.
  cardImage->SetNativeSize();
  // Places are drawn by chance, so the stickers may lie differently after each setup.
  UpdateStickerUI();
  CheckSpellCardVariant(isAnimated);
  SetDamageDisplay(0);
  const bool isPlainHero = card->cardClass == CardClass::hero && data.heroData &&
                           data.heroData->heroName != HeroName::Knight && !hasOwnSkin;
  if (IsInRun() && isPlainHero) SetCardCustomPlayer();
  UpdateUI();
}

// A hero is drawn on an image of his own; cardImage stays off until a dissolve needs it. The data
// must name a hero.
void CardUI::SetupHero() {
  SetOn(cardImage, false);
  SetOn(cardImageHero, true);
  const HeroName hero = card->cardData->heroData->heroName;
  Show(cardImageHero, NameOf(hero));
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(hero);
  // The legendary look needs an active skin and a run. ForceLegendaryHero shows it without asking
  // for either.
  if (hero != HeroName::Knight && progress && progress->customHeroSkinActive && IsInRun())
    ShowLegendary(hero);
  cardImageHero->SetNativeSize();
  SetOn(cardGoldUnderlay, true);
  SetOn(cardHealthUnderlay, true);
}

void CardUI::ShowLegendary(HeroName hero) {
  const std::string name = NameOf(hero);
  // This hero has one more picture, behind him; the others do with picture and overlay.
  if (hero == HeroName::Asassin) {
    SetOn(legendaryHeroBg, true);
    Show(legendaryHeroBg, name + "LegendaryBg");
  }
  Show(cardImageHero, name + "Legendary");
  SetOn(legendaryHeroOverlay, true);
  Show(legendaryHeroOverlay, name + "LegendaryOverlay");
  SetLegendaryPlayer();
}

void CardUI::ForceLegendaryHero(HeroName heroName) {
  SetOn(cardImage, false);
  SetOn(cardImageHero, true);
  ShowLegendary(heroName);
  cardImageHero->SetNativeSize();
}

// The art that is drawn once stays with the card, in the saved run too. True for an art that moves.
bool CardUI::SetupMonsterArt() {
  // Written to the data as well, so the next setup finds a type and doesn't draw again.
  if (card->cardData->cardType == CardType::none)
    card->cardType = card->cardData->cardType = PickMonsterArt(card->value);
  const Held<CustomCardSetData> set =
      PlayerUnlocks().GetCustomCardSetDataFromCardType(card->cardData->cardType);
  // Only a completed set has moving art. The result tells SetupUI to leave the material given here
  // alone.
  if (!set || !set->isCompleted) return false;
  SetCardCustom();
  return true;
}

// Heroes carry their own swords and shields once they have earned them.
void CardUI::SetupHeroWeapon() {
  const bool isSword = card->cardClass == CardClass::sword;
  if (!IsInRun() || (!isSword && card->cardClass != CardClass::shield) || RunHero() == HeroName::Knight)
    return;
  const Held<HeroProgressionData> progress = PlayerUnlocks().ProgressionOf(RunHero());
  if (!progress || !(isSword ? progress->customSwordCardActive : progress->customShieldCardActive)) return;
  // The type is found by its name, the hero's followed by Sword or Shield, so such a type has to
  // exist for each hero who can earn one.
  card->cardType = card->cardData->cardType =
      EnumExtensions::ToEnum<CardType>(NameOf(RunHero()) + (isSword ? "Sword" : "Shield"));
  ShowNative(cardImage, NameOf(card->cardType));
}

// ---------------------------------------------------------------- texts and icons

void CardUI::UpdateUI() {
  if (!card->cardData) return;  // a new card isn't anything yet
  const CardData& data = *card->cardData;
  // 0 is left blank, except on a consumed card, where it is shown. The card's isConsumed must
  // therefore be set before ToggleConsumed(true) comes here.
  valueText->SetText(card->value > 0 || card->isConsumed ? std::to_string(card->value) : "");
  if (card->cardClass == CardClass::hero)
    healthText->SetText(Icon(39) + std::to_string(card->health) + "<size=75%>/" +
                        std::to_string(data.maxHealth) + "</size>");
  // Hides the number behind an icon. A spell with a value still writes its own number over it
  // further down.
  if (card->HasSticker(StickerName::mimic)) valueText->SetText(Icon(40));
  const bool isSpell = card->cardClass == CardClass::spell && data.cardAbility;
  cardNameText->SetText(isSpell ? Localization::Get(NameOf(data.cardAbility->cardName) + ".name") : "");
  // Back to white first, for the color may stem from another class; the cases below tint what
  // needs it.
  for (const Ref<Text>& text : {iconText, valueText, cardNameText}) SetTint(text, Tag("#ColorWhite"));

  const auto paint = [&](int icon, const char* iconTag, const char* valueTag) {
    iconText->SetText(Icon(icon));
    SetTint(iconText, Tag(iconTag));
    SetTint(valueText, Tag(valueTag));
  };
  switch (card->cardClass) {
    case CardClass::hero:
      // 7 and more looks unhurt, 4 to 6 shows the first damage, 3 and less the second.
      SetDamageDisplay(card->health >= 7 ? 0 : card->health >= 4 ? 1 : 2);
      break;
    case CardClass::monster:
      iconText->SetText(Icon(data.cardBossType == BossType::none ? 7 : 9));
      break;
    case CardClass::sword:
      iconText->SetText(Icon(2));
      break;
    case CardClass::shield:
      iconText->SetText(Icon(30));
      break;
    case CardClass::potion:
      paint(0, "#ColorHealth", "#ColorHealthHighContrast");
      break;
    case CardClass::coin:
      paint(28, "#ColorGold", "#ColorGold");
      break;
    case CardClass::spell:
      paint(11, "#ColorSpell", "#ColorSpell");
      SetTint(cardNameText, Tag("#ColorSpell"));
      if (card->CardIsSpellWithValue()) valueText->SetText(std::to_string(card->GetCardValue()));
      break;
    case CardClass::obstacle:
      iconText->SetText(Icon(8));
      break;
    case CardClass::chest:
      paint(10, "#ColorGold", "#ColorGold");
      break;
    case CardClass::currency:
      paint(41, "#ColorGold", "#ColorGold");
      break;
    case CardClass::treasure:
      paint(35, "#ColorSpell", "#ColorSpell");
      break;
  }
  // Only switches the mark on. It goes off in SetupUI, or when somebody calls ToggleDeathMark.
  if (card->hasMarkOfDeath && HasItem(ItemName::Deathmark)) ToggleDeathMark(true);
}

// An update in the middle of a fade must not make the text visible again.
void CardUI::SetTint(const Ref<Text>& text, Color color) { text->SetColor(color.WithAlpha(text->Alpha())); }

// ---------------------------------------------------------------- materials

namespace {
// A new copy, so that tilt and dissolve of one card never reach another.
void Give(const Ref<Image>& image, const Held<Material>& from) {
  image->SetMaterial(from ? from->Copy() : nullptr);
  // The highlight holds a material of its own choice; without this it would go on turning the old
  // one, which is no longer drawn.
  if (const Ref<RotateCardHighlight> highlight = image->Get<RotateCardHighlight>())
    highlight->m = image->GetMaterial();
}
void GiveAnimated(const Ref<Image>& image, const Held<Material>& from) {
  Give(image, from);
  const Held<Material> own = image->GetMaterial();
  if (!own) return;
  // Chance gives each copy its own pace, so cards side by side don't move in step.
  own->SetFloat("_AnimSpeed", Chance::Range(2.0f, 3.5f));
  own->SetFloat("_AnimDistance", Chance::Range(0.008f, 0.015f));
}
}  // namespace

// Sets the materials of picture and background together. Heroes have a plain material of their
// own.
void CardUI::SetVariant(CardVariant variant) {
  currentCardVariant = variant;
  const Held<Material> plain =
      card->cardClass == CardClass::hero ? normalPlayerDissolveMat : normalDissolveMat;
  Held<Material> image, background;
  switch (variant) {
    case CardVariant::normal:
      image = background = plain;
      break;
    case CardVariant::holo:
      image = holoImgMat, background = holoBgMat;
      break;
    case CardVariant::poly:
      image = polyImageMat, background = polyBgMat;
      break;
    case CardVariant::gold:
      image = background = goldMat;
      break;
    case CardVariant::negative:
      image = negativeImgMat, background = negativeBgMat;
      break;
    case CardVariant::foil:
      image = foilImgMat, background = foilBgMat;
      break;
    default:
      // The variant is already noted by then, but the images keep their materials.
      throw std::out_of_range("variant");
  }
  // After the switch, because these classes override it: from chest on the picture has its own
  // material, and chest and currency lie on gold whatever the variant.
  if (card->cardClass >= CardClass::chest) image = chestImgMat;
  if (card->cardClass == CardClass::chest || card->cardClass == CardClass::currency) background = goldMat;
  Give(cardImage, image);
  Give(cardBg, background);
}

void CardUI::CheckSpellCardVariant(bool isCustomCardWithAnimation) {
  if (card->cardClass != CardClass::spell) {
    // A card with moving or legendary art keeps the materials it has just been given; any other
    // goes back to normal.
    if (!isCustomCardWithAnimation) SetVariant(CardVariant::normal);
    return;
  }
  const SpellName spell = card->cardData->cardAbility->cardName;
  // Finds nothing for a spell without a variant, which then looks normal.
  const Held<UnlockedSpellCardVariantData> owned = PlayerUnlocks().unlockedSpellCardVariantData.Find(
      [&](const Held<UnlockedSpellCardVariantData>& each) { return each->CardName == spell; });
  const bool isShown = owned && !(IsInRun() && IsDaily());  // in a daily run all are equal
  SetVariant(isShown ? owned->currentActiveVariant : CardVariant::normal);
}

void CardUI::SetCardCustom() {
  GiveAnimated(cardImage, cardCustomMat);
  cardBg->SetMaterial(normalDissolveMat ? normalDissolveMat->Copy() : nullptr);
}
void CardUI::SetCardCustomPlayer() {
  GiveAnimated(cardImageHero, cardCustomPlayerMat);
  cardBg->SetMaterial(normalDissolveMat ? normalDissolveMat->Copy() : nullptr);
}
void CardUI::SetLegendaryPlayer() {
  Give(cardImageHero, legendaryPlayerMat);
  cardBg->SetMaterial(goldMat ? goldMat->Copy() : nullptr);
}

// ---------------------------------------------------------------- states

void CardUI::SetDamageDisplay(int status) {
  // 0 is unhurt; 1 and 2 name the damage pictures. The card needs its data even to show no damage.
  damageMask->SetEnabled(status != 0);
  SetOn(damageOverlay, status != 0);
  if (status != 0) {
    Show(damageMask, "cardBaseDamaged" + std::to_string(status));
    Show(damageOverlay, "cardBaseDamaged" + std::to_string(status) + "Overlay");
  }
  const CardData& data = *card->cardData;
  if (!IsInRun() || card->cardClass != CardClass::hero || !data.heroData ||
      data.heroData->heroName != HeroName::Knight)
    return;
  // In a run the Knight's card shows the hero of the run, and the picture changes with the damage:
  // the plain name at 0, then with _1 or _2 after it. Other hero cards keep their picture.
  Show(cardImageHero, NameOf(RunHero()) + (status == 0 ? "" : "_" + std::to_string(status)));
}

void CardUI::ToggleDeathMark(bool isActive) {
  const Ref<SceneObject> icon = cardStatusIcon->object;
  // UpdateUI asks for the mark again and again; without this it would start growing from nothing
  // each time.
  if (isActive == icon->IsSwitchedOn()) return;
  icon->SetActive(isActive);
  if (!isActive) return;
  icon->SetLocalScale(0);
  TweenScale(icon, 1, 0.3f)->SetEase(Ease::OutBack);
}

void CardUI::ToggleConsumed(bool isConsumed) {
  if (isConsumed) {
    card->value = 0;
    UpdateUI();
  } else {
    // The value stays at 0 here; whoever revives the card has to set it again and update the
    // texts.
    card->isConsumed = false;
  }
  ToggleCardOverlay(isConsumed, 0.5f);
}

void CardUI::ToggleCardOverlay(bool isActive, float alpha) {
  // The alpha counts only when it goes on; off is always 0.
  TweenFade(cardOverlay, isActive ? alpha : 0, 0.2f)->SetEase(Ease::InOutSine);
}

// Changes the card too, not just the view: isHidden is what CoDissolveCard later goes by.
void CardUI::ToggleCardSide(bool isHidden) {
  card->isHidden = isHidden;
  SetOn(cardBack, isHidden);
  SetOn(cardBg, !isHidden);
  UpdateUI();
}

// ---------------------------------------------------------------- stickers

void CardUI::UpdateStickerUI() {
  const List<Ref<SceneObject>> boxes =
      card->stickers.Select([](const Ref<StickerController>& sticker) { return sticker->object; });
  for (const Ref<SceneObject>& sticker : boxes) {  // they come from the pool, or the card is in flight
    sticker->SetParent(stickerUI, false);
    sticker->SetLocalPosition({});
    sticker->SetLocalAngles({});
    sticker->SetLocalScale(1);
  }
  PlaceSticker(stickerUI, boxes);
}

void CardUI::PlaceSticker(Ref<SceneObject> area, const List<Ref<SceneObject>>& stickers) {
  constexpr float size = 100;
  // How far a center may lie from the middle so that a sticker of 100 stays inside. An area of 300
  // by 400 leaves 100 to the sides and 150 up and down.
  const Vector2 half = (area->Size() - Vector2{size, size}) * 0.5f;
  List<Vector2> placed;
  const auto isFree = [&](Vector2 at) {
    // Two stickers are clear of each other when they are 100 apart in at least one direction.
    return placed.All(
        [&](Vector2 other) { return std::abs(at.x - other.x) >= size || std::abs(at.y - other.y) >= size; });
  };
  for (int i = 0; i < stickers.Count(); ++i) {
    const float dy = Chance::Fraction() > 0.35f ? Chance::Range(-20.0f, -5.0f) : Chance::Range(5.0f, 20.0f);
    Vector2 center;
    if (stickers.Count() == 2) {
      // Two lie side by side at fixed places: 110 apart, so they can't overlap whatever their
      // heights.
      center = {i == 0 ? -55.0f : 55.0f, dy};
    } else if (i > 0) {
      for (int attempt = 1;; ++attempt) {
        // 110 to 130 to the left or right of the first one. The clamp may push it closer again:
        // with 80 to the side, 120 becomes 80, which isn't free.
        const float distance =
            (Chance::Range(10.0f, 30.0f) + size) * (Chance::Fraction() > 0.5f ? 1.0f : -1.0f);
        center = {Clamp(placed.First().x + distance, -half.x, half.x),
                  Clamp(placed.First().y + dy, -half.y, half.y)};
        // The last attempt isn't tested any more. The stickers left over stay in the middle, where
        // UpdateStickerUI has put them.
        if (attempt == 100) {
          Log("Unable to place all stickers without overlap!");
          return;
        }
        // Heights differ too little to count, so there is room for one on each side of the first:
        // three at most, and a fourth ends in the log.
        if (isFree(center)) break;
      }
    }
    placed.Add(center);
    stickers[i]->SetAnchoredPosition(center);
  }
}
