/*
 * Sets up a new run with a hero and his items, explains the item slots and then lets the player
 * finish a game. Most early steps go on by a tap, but step 5 waits for an item's sheet to be
 * opened and closed again, which the two listeners from SetupState notice. WantsALook limits them
 * to that step of the open lesson, so looking at items at other times changes nothing.
 */
#include "platform/base/Json.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/TooltipController.h"
#include "table/items/InventoryController.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "tutorial/Lessons.h"
#include "tutorial/TutorialManager.h"

// The first game with a hero of one's own. The player looks at his item, then plays to the end.

bool HeroCombatState::WantsALook() const { return IsTutorial() && IsOpen() && step == 5; }

void HeroCombatState::SetupState() {
  // Opening the sheet just clears the bubble and the step stays 5, so the closing below still
  // counts. That one makes it 6, and later closings are ignored.
  TooltipController::OnItemOpened.Join(this, [this] {
    if (WantsALook()) ClearUI();
  });
  TooltipController::OnClosed.Join(this, [this](bool isOfItem) {
    if (isOfItem && WantsALook()) GoOn();
  });
}

Held<HeroData> HeroCombatState::Hero() const { return CurrentGame().heroData; }

Co HeroCombatState::CoStep() {
  switch (step) {
    case 1:
      // Comes first because it makes the run and the hero data that the rest of the step works
      // with, down to the spells set below.
      SetupRun();
      co_await Items().CoSetupItemInventory();
      co_await CoSpawnHeroCard(13);
      co_await CoLayOut(
          "sword 3, coin 4 | shield 5, sword 3, monster 4 |"
          "monster 4, coin 4, monster 4, potion 7 | sword 3");
      // The same five spells stand in the deck below; a change to one list needs the other changed
      // too.
      CurrentGame().heroData->currentSpellCards = {SpellName::Blades, SpellName::Deny, SpellName::Vision,
                                                   SpellName::Morph, SpellName::Revenge};
      co_await CoSetDeck(
          "Blades, sword 3, coin 4, monster 2, monster 7, shield 5, Deny, sword 3, monster 4,"
          "monster 10, monster 4, Vision, potion 7, sword 3, sword 3, monster 8, monster 4,"
          "Morph, coin 4, monster 4, monster 10, shield 5, sword 3, potion 7, Revenge, coin 2,"
          "monster 4, monster 6, shield 5, sword 3, potion 7");
      co_return Say(Place::middleTop);
    case 2:
      ClearUI();
      for (const Ref<SceneObject>& slot : Items().inventorySlots) PointAt(slot, 0.3f);  // below his health
      co_return Say(Place::middle);
    case 3:
    case 4:
      co_return SayMore();
    case 5:  // until he has looked at an item's sheet
      // Step 2 left an arrow on every slot; now one is wanted, on the first slot alone.
      TutorialManager::Instance->RemoveAllTutorialArrows();
      PointAt(Items().inventorySlots.First(), 0.5f);
      // Leaves step at 5 and the bubble's button off, so a tap can't skip the look.
      co_return AskMore();
    case 6:
      TutorialManager::Instance->RemoveAllTutorialArrows();
      co_return Say(Place::middleTop);
    case 7:
      co_return SayMore();
    case 8:
      co_return LetPlay();
    case 9:
      co_return Say(Place::middleTop);
    case 10:
      Complete(14, "MainScene", Opens::Nothing);
  }
}

void HeroCombatState::SetupRun() {
  const Held<GameState> run = New<GameState>();
  // Replaces whatever run the player had. The lines below fill the same object through run.
  Player().gameState = run;
  run->gameMode = New<GameMode>(GameMode::Mode::standard, GameMode::ModeVariant::normal);
  // Works on a copy, so the spells given to this hero in step 1 don't end up in the shared data of
  // GameDataManager.
  run->CreateHeroData(Clone(GameDataManager::Instance->GetHeroDataFromHeroName(HeroName::Froggo)));
}
