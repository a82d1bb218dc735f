#pragma once
#include "gamedata/CardData.h"

class Card;
class LaneController;

// One drawn card on its way into a lane.
struct LaneCardDealData {
  Ref<LaneController> targetlane;
  Held<CardData> cardData;
  Ref<Card> cardToDeal;  // absent until the deal has made it

  LaneCardDealData(Held<CardData> cardData, Ref<LaneController> targetlane)
      : targetlane(std::move(targetlane)), cardData(std::move(cardData)) {}
};
