#pragma once
#include "gamedata/StickerData.h"
#include "platform/base/Fields.h"
#include "platform/base/List.h"
#include "platform/objects/Component.h"

class Card;

// What stickers do: the abilities of bosses and the rules that other cards bring along. The card, the deal,
// the moves and the fights start these routines.
class StickerAbilityController : public Component {
 public:
  // A card that comes into sight or is there at a draw uses all abilities that it has, for each that is due.
  enum class Moment { Reveal, Draw, Removal };
  Co CoActAt(Moment moment, Ref<Card> card);
  Co CoActivateStickerOnCard(Held<StickerData> stickerData, Ref<Card> card);
  static bool IsJoining(StickerData::StickerName name);
  static bool ActsAt(Moment moment, StickerData::StickerName name);
  Co CoHoerni(Held<StickerData> stickerData, Ref<Card> card);
  Co CoRage(Held<StickerData> stickerData, Ref<Card> card);
  Co CoDryBones(Held<StickerData> stickerData, Ref<Card> card);
  Co CoBat(Held<StickerData> stickerData, Ref<Card> card);
  Co CoOgor(Held<StickerData> stickerData, Ref<Card> card);
  Co CoSlime(Ref<Card> bossCard);
  Co CoSoulEater(Held<StickerData> stickerData);
  Co CoGoblinQueen(Ref<Card> bossCard);
  Co CoStickerAddOnRemove(Ref<Card> removedCard);
  Co CoHeroMaxHealthReduce();
  Co CoCardWithStickerRemoved(Ref<Card> removedCard);
  // Those of the stickers that the card shows act one after the other, as long as it is in play.
  Co CoWhenMoved(Ref<Card> card, List<StickerData::StickerName> stickers);
  Co CoIncreaseCardValue(Ref<Card> stickerCard);
  Co CoDecreaseCardValue(Ref<Card> targetCard, StickerData::StickerName stickerName);
  Co CoDealDamageToHero(Ref<Card> stickerCard);
  Co CoDecreaseCardActions(Ref<Card> stickerCard);
  Co CoCheckForPushAfterMove();
  Co CoShuffleBackHalfValue(Ref<Card> targetCard);
  Co CoIncreaseValueAfterCardActionAmount(Held<StickerData> stickerData, Ref<Card> card);  // spare
  FIELDS(StickerAbilityController)
};
