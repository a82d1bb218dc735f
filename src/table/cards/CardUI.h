#pragma once
#include <string>

#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Material.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class Card;
class Image;
class Text;
class Tween;

// The view of a card: face, texts, stickers, flips and dissolves. It reads the card and never decides a rule:
// when it has turned, the card does what follows.
class CardUI : public Component {
 public:
  FIELDS(CardUI)
  using CardVariant = UnlockedSpellCardVariantData::CardVariant;

  FIELD(Ref<Card>, card);
  FIELD(Ref<Image>, cardBack, cardBg, cardShadow, cardImage, cardImageHero, cardOverlay, cardStatusIcon,
        cardGoldUnderlay, cardBossBorder);
  FIELD(Ref<Image>, legendaryHeroBg, legendaryHeroOverlay, cardHealthUnderlay, damageMask, damageOverlay);
  FIELD(Ref<Text>, valueText, healthText, iconText, goldText, cardNameText);
  FIELD(Ref<SceneObject>, stickerUI);
  FIELD(Held<Material>, spriteRenderMat, normalDissolveMat, normalPlayerDissolveMat, goldMat, polyImageMat,
        polyBgMat, holoBgMat, holoImgMat, chestImgMat);
  FIELD(Held<Material>, negativeImgMat, negativeBgMat, foilImgMat, foilBgMat, cardCustomMat,
        cardCustomPlayerMat, legendaryPlayerMat);
  CardVariant currentCardVariant = CardVariant::normal;
  List<Ref<Text>> cardTexts;
  bool isTurningUp = false;  // its flip to the front has begun: nobody begins another one

  // ---- CardUI.cpp: faces and texts; all at once, nothing waits
  void SetupUI();
  void UpdateUI();
  void SetVariant(CardVariant variant);
  void CheckSpellCardVariant(bool isCustomCardWithAnimation);
  CardVariant GetCurrentVariant() const { return currentCardVariant; }
  void SetCardCustom();
  void SetCardCustomPlayer();
  void SetLegendaryPlayer();
  void ForceLegendaryHero(HeroData::HeroName heroName);
  void SetDamageDisplay(int status);
  void ToggleDeathMark(bool isActive);
  void UpdateStickerUI();
  void PlaceSticker(Ref<SceneObject> parentRectTransform, const List<Ref<SceneObject>>& stickerRects);
  void ToggleConsumed(bool isConsumed);
  void ToggleCardOverlay(bool isActive, float alpha = 0.5f);
  void ToggleCardSide(bool isHidden);
  static Sprite LoadSpriteWithName(const std::string& name, const std::string& path);

  // ---- CardFlips.cpp: what takes time
  Co CoToggleCardSide(bool isFront, float speedMult, float baseDuration, bool isDrawnFromGaze);
  void ToggleDrag(bool isActive, bool isTurning = true);  // turning: it lies a little askew
  void LieIn(Ref<SceneObject> slot);  // it glides there; at once when nobody has seen it elsewhere
  Co CoFadeOutCard(float duration);
  Co CoDissolveSpell();
  void DissolveFace();  // it burns away where it lies; also outside a run
  Co CoResolveSpell();
  Co CoDissolveCard();

 protected:
  void OnTaken() override;

 private:
  void SetupHero();
  void ShowLegendary(HeroData::HeroName hero);
  bool SetupMonsterArt();
  void SetupHeroWeapon();
  Held<Tween> glide;
  void DriftUp();
  void FadeTexts(float seconds = 0.5f);
  void ShowHeroOnCardImage();
  static void SetTint(const Ref<Text>& text, Color color);  // leaves the alpha to the fades
};
