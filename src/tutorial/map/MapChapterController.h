#pragma once
#include "gamedata/CardAbility.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/TutorialData.h"

class Button;
class Card;
class Image;
class InventoryItem;
class MapController;
class Text;

// A chapter on the map. Most are lessons: the button begins one, also again. Five hold a spell in its pack,
// and one the first hero: those are opened on the spot. What a kind of chapter doesn't show its template in
// content/templates/Map.xml leaves out.
//
// A new one joins at the end, since the player's records go by number: with its place in
// content/scenes/MapScene.xml and in the list of the `MapController` there; with its title in
// MapChapterController.cpp; with its lesson (LessonState.h), which the one before it has to open: so far the
// last is HeroCombatState, whose `Complete` opens nothing, as LessonTest.cpp expects. Every save already
// holds 25 records, the new one's closed: `SetupTutorialData` (playerdata/Catalogues.cpp) has to open it for
// whoever has finished the one before.
class MapChapterController : public Component {
 public:
  FIELDS(MapChapterController)
  static constexpr int heroChapter = 19;

  Held<TutorialChapterData> tutorialChapterData;
  Ref<MapController> mapController;
  FIELD(Ref<::Button>, Button);
  FIELD(Ref<Image>, ButtonImage);
  FIELD(Ref<Text>, buttonText);
  FIELD(Ref<Text>, carvedText);  // the same words beneath it: they can be read when it has faded
  FIELD(Ref<Image>, sign);       // of a stop without a name
  FIELD(Ref<Image>, mapBannerIcon);
  Atlas mapAtlas{"MapAtlas"};
  FIELD(Ref<Card>, card);         // what the pack holds
  FIELD(Ref<SceneObject>, pack);  // around it, as long as it is closed
  FIELD(Ref<Text>, cardDescText);
  FIELD(Ref<Text>, heroNameText);
  FIELD(Ref<Image>, itemIcon);  // the bag, as long as it is closed
  FIELD(Ref<::InventoryItem>, inventoryItem);
  FIELD(Ref<Text>, itemText);
  Template CardUnlockMenuPrefab{"PackUnlockMenu"}, HeroUnlockMenuPrefab{"HeroUnlockMenu"};
  const List<CardAbility::CardName> abilityCardNames{
      CardAbility::CardName::Vision, CardAbility::CardName::Deny, CardAbility::CardName::Morph,
      CardAbility::CardName::Revenge, CardAbility::CardName::Support};
  const List<int> unlockChapterIndexes{8, 10, 12, 14, 16};  // the chapters that hold them

  void Setup(Held<TutorialChapterData> tutorialChapterData);
  void UpdateUI();
  void ToggleAvailable(bool isAvailable);
  void ToggleBannerIcon();
  void StartChapter();  // its button
  void OpenPack();      // a tap on the pack itself

 protected:
  void OnCreated() override;

 private:
  bool HoldsSpell() const { return unlockChapterIndexes.Contains(tutorialChapterData->index); }
  CardAbility::CardName Spell() const;
  void ShowSpell(CardAbility::CardName spell);
  void ShowSpellChapter();
  void ShowHeroChapter();
  void ShowClaim();  // or that it has been claimed
  void Complete(int next);
  Co CoOpenPack();
  Co CoOpenHero();
  Routine opening;
};
