#pragma once
#include "gamedata/CardData.h"
#include "platform/base/Fields.h"
#include "table/screens/RunMenu.h"

class Button;
class Card;
class Image;
class Text;

// The spell Gaze shows up to three monsters of the deck. The player sends one away; the others fly back, each
// with one more sticker. There is no way out but to choose, which he can when all of them lie face up.
class GazeMenuController : public RunMenu {
 public:
  FIELDS(GazeMenuController)
  FIELD(Ref<Image>, overlay, glow, closeTextBg);
  FIELD(Ref<Text>, closeText);
  FIELD(Ref<SceneObject>, CardUI);
  FIELD(Ref<SceneObject>, OneCardUI, TwoCardUI, ThreeCardUI);  // the places to press, from left to right
  List<Held<CardData>> monsterCardData;                        // the deck's own records
  List<Held<CardData>> selectedMonsterCardData;                // those that are shown, and their cards
  List<Ref<Card>> selectedMonsterCards;
  bool hasSelected = false;

  void Display(List<Held<CardData>> monsterCardData);
  Co CoSetup();
  Co CoDrawFromDeckAnimation(Ref<Card> monsterCard, int selectedCardAmount, int index);
  void Select(int index);
  Co CoSelect(int index);
  Co CoEnd();

 private:
  void GiveStickers();
  void Darken(bool isDark);
};
