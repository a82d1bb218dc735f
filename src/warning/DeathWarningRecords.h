#pragma once
#include "board/CardData.h"

class Card;
class LaneController;

// A monster that will attack the hero on the next turn, as the death warning weighs it: copied numbers that
// the replayed move lowers. The real card is never touched.
struct MonsterInfo {
  int id = 0;
  Held<CardData> cardData;
  List<Held<StickerData>> StickerData;
  Ref<LaneController> currentLane;
};

// A card in a hand that will block.
struct ShieldInfo {
  int Value = 0;
  int ID = 0;
};

// The next attack of that card gets weaker; false when it isn't among the attackers, or there is no card.
bool LowerAttack(const List<MonsterInfo>& attackers, const Ref<Card>& card, int amount);
void WearShield(List<ShieldInfo>& shields, int id, int newValue);  // a shield without value breaks
