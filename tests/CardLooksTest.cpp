/*
 * Plays moves on an emptied board and checks how the cards look, both once they have come to rest
 * and while they are moving. A test lays out cards, makes its move, lets time pass and compares
 * positions, parents, texts or overlays. The first fixture serves mostly for end states. The
 * second runs in short frames, and its tests hang a check on the meanwhile hook before the move
 * starts, so that nothing in between goes unseen.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "platform/drawing/Image.h"
#include "platform/drawing/Seen.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/MovieClip.h"
#include "platform/text/Text.h"
#include "support/SmallBoard.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LaneController.h"
#include "table/board/PlayerCardSlot.h"
#include "table/cards/CardUI.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/UIController.h"
#include "table/spells/CardAbilityController.h"
#include "table/spells/StickerController.h"
#include "table/tavern/DadorCollectAnimationController.h"

namespace {

struct CardLooksTest : testing::Test, RunFixture {
  void SetUp() override {
    Begin();
    EmptyBoard();
  }

  // As a blow does it, but the table is still beside its place when a card flies off.
  static void ShakeTable() {
    for (const Ref<SceneObject>& part : Game().shakeAnchors) {
      const Vector2 place = part->AnchoredPosition();
      // The place is read before the part is pushed aside, so the tween leads back to it. It takes
      // 0.1 s, and a move made right after this call starts from a shifted table.
      part->SetAnchoredPosition(place + Vector2{20, -15});
      TweenAnchoredPosition(part, place, 0.1f);
    }
  }
};

TEST_F(CardLooksTest, WhatFliesWhileTheTableShakesLiesInItsSlot) {
  Put(2, CardClass::potion, 2);
  const Ref<Card> coin = Put(0, CardClass::coin, 3), sword = Put(1, CardClass::sword, 4),
                  monster = Put(2, CardClass::monster, 9);
  ShakeTable();
  EXPECT_TRUE(Move(coin, 3).wasSuccessful);
  ShakeTable();
  EXPECT_TRUE(Move(sword, SlotType::rightHand).wasSuccessful);
  PutSpell(SpellName::Deny);
  ShakeTable();
  EXPECT_TRUE(Move(In(SlotType::leftHand), 2).wasSuccessful);
  Wait(1);
  // A card's local position is measured from its slot, so nearly zero means that it lies in it.
  // The parent is looked up from the card's own state: the slot at its index if it is in a lane,
  // otherwise the slot of the hand or backpack that holds it.
  for (const Ref<Card>& card : {coin, sword, monster}) {
    EXPECT_LT(card->object->LocalPosition().Length(), 0.1f) << card->object->name;
    EXPECT_EQ(card->object->Parent(), card->currentLane
                                          ? card->currentLane->cardSlots[card->lanePositionIndex]
                                          : card->currentPlayerCardSlot->cardSlot);
  }
}

// Its blow is too strong to be blocked, and the guard in the hand keeps it from falling.
TEST_F(CardLooksTest, AGuardedBossGoesBackIntoTheBackpack) {
  Put(0, CardClass::coin, 3);
  const Ref<Card> boss = Put(SlotType::backpack, CardClass::monster, 9);
  boss->cardData->cardBossType = BossType::ogor;
  AddSticker(Put(SlotType::leftHand, CardClass::monster, 4), StickerName::ogorguard);
  // The move is reported as successful although the boss ends where it began, so the slot's
  // content and the object's parent are both checked afterwards.
  EXPECT_TRUE(Move(boss, SlotType::leftHand).wasSuccessful);
  EXPECT_EQ(In(SlotType::backpack), boss);
  EXPECT_EQ(boss->object->Parent(), boss->currentPlayerCardSlot->cardSlot);
}

TEST_F(CardLooksTest, EachKindHasASignOfItsOwn) {
  using enum CardData::CardClass;
  // A text that is already in the set makes insert return false, which fails the test for that
  // card. The size also picks the lane: with every sign new, the nine kinds go to lanes 0, 1, 2,
  // 3, 0 and so on.
  std::set<std::string> signs;
  const auto look = [&](const Ref<Card>& card) {
    card->cardUI->UpdateUI();
    EXPECT_TRUE(signs.insert(card->cardUI->iconText->GetText()).second) << NameOf(card->cardClass);
  };
  for (const CardClass each : {monster, sword, shield, potion, coin, obstacle, chest, currency, treasure})
    look(Put(signs.size() % 4, each, 3));
  look(PutSpell(SpellName::Leech));
  const Ref<Card> boss = Put(3, monster, 3);
  // Set after the card was put down, so it is the UpdateUI call in look that brings the sign up to
  // date. It must differ from the plain monster's sign too.
  boss->cardData->cardBossType = BossType::rage;
  look(boss);
}

TEST_F(CardLooksTest, WhatHasHappenedToACardIsSeen) {
  const Ref<Card> mimic = Put(0, CardClass::monster, 5), marked = Put(1, CardClass::monster, 5),
                  spent = Put(2, CardClass::potion, 3);
  AddSticker(mimic, StickerName::mimic);
  GiveItem(ItemName::Deathmark);
  Move(Put(SlotType::rightHand, CardClass::sword, 1), 1);
  // Must come before the potion is used: 1 and the potion's 3 make 4, which still leaves the hero
  // hurt enough for the overlay.
  Hero()->health = 1;
  Move(spent, SlotType::leftHand);
  Wait(1);
  EXPECT_EQ(mimic->cardUI->valueText->GetText().find('5'), std::string::npos);
  EXPECT_TRUE(marked->cardUI->cardStatusIcon->object->IsSwitchedOn());
  EXPECT_GT(spent->cardUI->cardOverlay->Alpha(), 0.4f);
  EXPECT_TRUE(Hero()->cardUI->damageOverlay->object->IsSwitchedOn());  // 4 of 13
}

TEST_F(CardLooksTest, AStickerLiesFlatOnACardInFlight) {
  const Ref<Card> monster = Put(0, CardClass::monster, 3);
  // The card is tilted before it gets the sticker, so a sticker that kept upright in the world
  // instead of following the card would show local angles other than zero.
  monster->object->SetLocalAngles({-80, -50, 2});
  AddSticker(monster, StickerName::HealBlock);
  EXPECT_EQ(monster->stickers.First()->object->LocalAngles(), Vector3());
  EXPECT_EQ(monster->stickers.First()->object->LocalPosition().z, 0);
}

// As it is drawn, frame by frame.
struct SeenTableTest : testing::Test, RunFixture {
  SeenTableTest() : RunFixture(1, true) {
    Begin();
    EmptyBoard();
    frame = 1 / 60.0f;
  }
};

// Also on a phone that shows 30 pictures a second. Its number stands beside it from the beginning.
TEST_F(SeenTableTest, ThePileGrowsQuickly) {
  frame = 1 / 30.0f;
  for (int i = 0; i < 69; ++i) Board().deck.Add(New<CardData>(CardClass::coin, 2));
  const Routine pile = Start(GameController::Instance, Game().CoCreateDeckCards(true, -1));
  // Checked right after the start, before any waiting, so the full number has to be there while
  // the pile is still growing.
  EXPECT_NE(Hud().deckText->GetText().find("70 ("), std::string::npos);
  // At 30 frames a second this is about 30 frames for 70 cards, so a pile that grew by one card a
  // frame would not be finished.
  Wait(1);
  EXPECT_FALSE(IsRunning(pile));
  EXPECT_EQ(Game().deckCards.Count(), 70);
}

// Those that leave a lane together burn, or fly off, from where they lay, and the others slide.
TEST_F(SeenTableTest, NoCardLeaps) {
  const LaneController& lane = *Board().lanes[3];
  const float wayToNextSlot = (lane.cardSlots[0]->Position() - lane.cardSlots[1]->Position()).Length();
  for (const SpellName spell : {SpellName::Doom, SpellName::Push, SpellName::Deny}) {
    LayOut(*this, "| | | m3? c3? m3 p3");
    const List<Ref<Card>> cards = lane.currentLaneCards;
    List<Vector3> places = cards.Select(PlaceOf);
    float longestStep = 0;
    // Each call swaps in the card's new place and measures the way from the old one, so
    // longestStep ends as the longest way that any of the cards made between two looks. A leap
    // into the next slot would be a whole wayToNextSlot, twice the limit below.
    meanwhile = [&] {
      for (int i = 0; i < cards.Count(); ++i) {
        if (!cards[i] || PlaceOf(cards[i]).y > 100) continue;  // it has burnt, and is put aside
        const Vector3 before = std::exchange(places[i], PlaceOf(cards[i]));
        longestStep = std::max(longestStep, (places[i] - before).Length());
      }
    };
    const Ref<Card> card = PutSpell(spell);
    EXPECT_TRUE((spell == SpellName::Doom ? Move(card, SlotType::hero) : Move(card, 3)).wasSuccessful);
    EXPECT_LT(longestStep, wayToNextSlot / 2) << NameOf(spell);
  }
}

// It leaves first, and doesn't dive under the monster that it kills. The hero dies above his killer.
TEST_F(SeenTableTest, ASwordStaysAboveWhatItStrikes) {
  Put(0, CardClass::coin, 3);
  const Ref<Card> sword = Put(SlotType::leftHand, CardClass::sword, 9),
                  monster = Put(1, CardClass::monster, 4);
  // A card's layer is where its background stands in the list of what is seen; the one further on
  // counts as lying above.
  const auto layer = [](const Ref<Card>& card) {
    return std::ranges::find(WhatIsSeen(), card->cardUI->cardBg.Get(), &Seen::graphic);
  };
  // Counts the looks at which the comparison was really made. Without the check that there were
  // more than five, the test would also pass if the two were never seen together.
  int framesOfBoth = 0;
  meanwhile = [&] {
    if (sword && monster && monster->isDead && ++framesOfBoth) EXPECT_GT(layer(sword), layer(monster));
  };
  Drag(sword->object, monster->object);
  Wait(2);
  EXPECT_GT(framesOfBoth, 5);

  const Ref<Card> hero = Hero(), killer = Put(1, CardClass::monster, 20);
  // Starts again from zero, so that the looks from the sword's blow can't stand in for those of
  // the hero's death.
  framesOfBoth = 0;
  meanwhile = [&] {
    if (hero->isDead && ++framesOfBoth) EXPECT_GT(layer(hero), layer(killer));
  };
  Move(killer, SlotType::hero);
  Wait(1);
  EXPECT_GT(framesOfBoth, 5);
}

// They still fly to him while another one takes his place.
TEST_F(SeenTableTest, CoinsDontHoldTheHeroUp) {
  frame = 1 / 30.0f;
  for (int cast = 0; cast < 4; ++cast) {
    LayOut(*this, "c3 c3 c3 | c3 c3 c3 | c3 c3 c3 | c3 c3 c3");
    const Ref<Card> spell = PutSpell(SpellName::Shapeshift);
    spell->cardUI->currentCardVariant = CardUI::CardVariant::gold;
    EXPECT_TRUE(Move(spell, SlotType::hero).wasSuccessful);
    Wait(4);
    // Hero() is asked again after the wait, because the spell has put another hero in the place of
    // the one it was played on.
    EXPECT_LT(Hero()->object->LocalPosition().Length(), 1);
  }
}

// The coins overtake one another, and each gives him a jolt.
TEST_F(SeenTableTest, TheGnomesSackOnlyGrows) {
  const Ref<DadorCollectAnimationController> gnome = Game().dadorCollectAnimationController;
  for (int visit = 0; visit < 4; ++visit) {
    int fullest = 0;
    meanwhile = [&] {
      // There may be no clip before the gnome appears or after he has gone, and such looks are
      // passed over.
      if (!gnome->dadorClip) return;
      const int now = gnome->dadorClip->ChildClip("dadorCollect")->ChildClip("bag")->CurrentFrame();
      // A later frame of the bag stands for a fuller sack, so it may stay or rise within a visit
      // but not fall. The jolts may take the scale from 1.5 to about 1.39 or 1.61, so they must
      // not add up.
      EXPECT_GE(now, fullest);
      EXPECT_NEAR(gnome->dadorClip->object->LocalScale().x, 1.5f, 0.11f);
      fullest = now;
    };
    Start(gnome, gnome->CoPlayAnimation(25));
    Wait(7);
    // Shows that the clip was there and the sack did grow; a sack that stood still would pass the
    // checks above.
    EXPECT_GT(fullest, 1);
  }
}

}  // namespace
