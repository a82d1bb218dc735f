/*
 * Runs what surrounds the table: the numbers of gold, actions, level and deck, the tavern with its
 * dealer, and the menus over a run. UpdateUI reads game and board afresh and rewrites the texts,
 * while a change of gold rewrites only those on the hero's card. Game().canPlay is the lock that
 * these menus share: it is taken away when one opens over the game. At a run's end the outcome is
 * booked first, and a function is handed back that shows it later.
 */
#include "table/screens/UIController.h"

#include <algorithm>

#include "app/AndroidBackButtonController.h"
#include "app/FMODAudioManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/base/Log.h"
#include "platform/drawing/Image.h"
#include "platform/scenes/MovieClip.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/ChallengesManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/Teaching.h"
#include "services/AdPolicyManager.h"
#include "services/AdsMediationManager.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/board/LessonRules.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/run/RunStart.h"
#include "table/screens/BoostVevozoMenuController.h"
#include "table/screens/ChallengeEndMenu.h"
#include "table/screens/DelveResultMenuController.h"
#include "table/screens/InventoryMenuController.h"
#include "table/screens/PauseMenuController.h"
#include "table/screens/ResultMenuController.h"
#include "table/screens/SaveCurrencyMenuController.h"
#include "table/screens/TextIcons.h"
#include "table/screens/TutorialMenuController.h"
#include "table/tavern/DealerAnimationController.h"
#include "widgets/TallScreenPlace.h"

DESCRIBE(UIController)

namespace {

using enum GameMode::Mode;

// A part that isn't there is passed over, so callers needn't ask; the same holds for SetText
// below.
template <class T>
void Show(const Ref<T>& part, bool isShown = true) {
  if (part) part->object->SetActive(isShown);
}

void SetText(const Ref<Text>& text, const std::string& value) {
  if (text) text->SetText(value);
}

// The outcome is worked out while the function is being made, not when it is called. So the run is
// booked at once, even if the menu comes much later.
template <class Menu>
std::function<void()> Book(Ref<UIController> hud, const Template& prefab, bool isWin) {
  return [hud, prefab, outcome = Menu::Book(isWin)] {
    // Locked before the ad, so nobody plays on while it runs or loads.
    Game().canPlay = false;
    Start(hud, hud->CoCheckForInterstitials([prefab, outcome](bool) {
      // Emptied only now, so that UpdateLevel leaves the old level alone up to the menu. This
      // inner function has its own prefab and outcome and loses nothing if showResult held the
      // outer one.
      Game().showResult = nullptr;
      Create<Menu>(prefab)->Display(outcome);
    }));
  };
}

std::string GoldText() {
  return "<size=150%>" + TextUtility::GetIconForText(TextUtility::TextIcon::gold) +
         std::to_string(Game().gold);
}
std::string ActionText() { return TintedIcon(29) + std::to_string(Board().currentCardActions); }

// What the player still has to collect in the game of the gauntlet that he plays.
int GoldLeftOfGauntlet() {
  const Held<ChallengeData> challenge = ChallengesManager::Current();
  // The last entry of the progress is the game being played: two entries mean game 1. Without a
  // challenge it is -1, and that, like a game beyond the list, gives 0. With 50 required and 20
  // collected 30 are left; with 60 collected it stays at 0.
  const int game = challenge ? challenge->challengeProgressData.Count() - 1 : -1;
  if (game < 0 || game >= challenge->goldRequired.Count()) return 0;
  return std::max(0, challenge->goldRequired[game] - challenge->playerGold);
}

// Who may deal, and how each fits behind the table: the landlord, then those that the sets of achievements
// earn.
struct Seat {
  const char* dealer;
  // The height is added to the dealer's own y, while the scale replaces his.
  float height, scale;
};
// The order matters: ChooseDealer takes the number of an achievement set plus one as the index
// here. Set 0 brings the second seat, and the first stays the landlord's.
constexpr Seat seats[] = {{"HoerniAnimationNew", 0, 1},
                          {"HoerniAnimationOld", -80, 1},
                          {"Skeleton", -80, 1},
                          {"Automaton", -80, 0.9f},
                          {"Mogor", 195, 1},
                          {"SoulEater", -112, 1},
                          {"GoblinQueen", -95, 1}};

bool IsDealer(const std::string& name) {
  return std::ranges::any_of(seats, [&](const Seat& seat) { return seat.dealer == name; });
}

// One of those that the player has earned and asked for. The landlord joins them when there are several.
const char* ChooseDealer() {
  if (IsTutorial())
    return seats[Chance::Range(0, int(std::size(seats)))].dealer;  // lessons introduce them all
  List<const char*> dealers;
  // A set counts when its reward is a dealer and it is both unlocked and switched on. Sets after
  // AchievementSet6 have no seat here.
  for (const Held<AchievementSetData>& set : PlayerUnlocks().achievementSets)
    if (set->setRewardType == AchievementSetData::SetRewardType::Dealer && set->isUnlocked && set->isActive &&
        set->achievementSetName <= AchievementSetData::AchievementSetName::AchievementSet6)
      dealers.Add(seats[int(set->achievementSetName) + 1].dealer);
  if (dealers.IsEmpty()) return seats[0].dealer;
  // With one earned dealer it is always that one; with two, the draw is among three.
  if (dealers.Count() > 1) dealers.Add(seats[0].dealer);
  return ListExtensions::GetRandom(dealers);
}

}  // namespace

void UIController::OnStarted() {
  // Gold can change before the hero lies on the table, and then there is no card to write on.
  RecordEvents::OnGoldChanged.Join(this, [this] {
    if (Board().heroCard) UpdateHeroTexts();
  });
  pauseButton->onClick.Join(this, [this] { Pause(); });
  // Back pauses only when no menu takes it and the pause button itself could be pressed.
  AndroidBackButtonController::OnNothingOpen.Join(this, [this] {
    if (AndroidBackButtonController::IsInReach(pauseButton)) Pause();
  });
  inventoryButton->onClick.Join(this, [this] { DisplayInventoryMenu(); });
  // The offer opens only while play is on and a rewarded ad is ready to be shown.
  vevozo->Get<Button>()->onClick.Join(this, [this] {
    if (Game().canPlay && AdsMediationManager::Instance->IsRewardedReady()) DisplayBoostVevozoMenu();
  });
  if (topRightUI) topRightUI->Add<TallScreenPlace>()->moved = {0, -100};
  // The shift is added to the present place, so this must run once; a second time would move both
  // parts another 80.
  if (CurrentVariant() == GameMode::ModeVariant::challengeGreedGauntlet)
    for (const Ref<SceneObject>& part : {goldRequiredText->object, goldRequiredBg->object})
      part->SetLocalY(part->LocalPosition().y + 80);
  // Shown from level 4 on.
  if (ascension4Icon && CurrentMode() == ascension && AscensionLevel() > 3) ascension4Icon->SetActive(true);
}

// ---------------------------------------------------------------- numbers

void UIController::UpdateUI() {
  if (Board().heroCard) UpdateHeroTexts();
  UpdateLevel();
  UpdateDeckText();
}

// The first lessons show nothing that they haven't explained yet.
void UIController::UpdateHeroTexts() {
  const LessonRules& lesson = Lesson();
  CardUI& hero = *Board().heroCard->cardUI;
  std::string gold = lesson.ShowsPouch() ? TextUtility::GetGoldAndPouchText(Game().gold) : GoldText();
  // With a goal of 20 and 12 gold in hand, the text ends in "12/20".
  if (lesson.GoldGoal() > 0) gold += "/" + std::to_string(lesson.GoldGoal());
  // Gold in hand is shown even in a lesson that doesn't speak of it yet.
  const bool showsGold = lesson.ShowsGold() || Game().gold > 0;
  if (IsTutorial() && showsGold) Show(hero.cardGoldUnderlay);
  if (!Game().dadorAnimationPlaying) SetText(hero.goldText, showsGold ? gold : "");  // a gnome empties it
  SetText(hero.iconText, lesson.ShowsActions() ? ActionText() : "");
}

void UIController::UpdateLevel() {
  if (Game().showResult) return;  // it stays that of the run that has just ended
  // Cleared first, so a mode that fills neither of them shows nothing left over. The cases below
  // then fill in what belongs to the mode.
  SetText(goldRequiredText, "");
  Show(levelIcon, false);
  Show(levelText, false);
  if (CurrentVariant() == GameMode::ModeVariant::challengeGreedGauntlet)
    ShowGoldRequired(GoldLeftOfGauntlet());
  const GameMode::Mode mode = CurrentMode();
  // Here the index gets one added, as it names the deck being played: index 1 with a last index of
  // 2 gives "2/3".
  if (HasSeveralDecks(mode))
    ShowLevel(std::to_string(Board().currentDeckIndex + 1) + "/" + std::to_string(LastDeckIndex() + 1));
  if (IsDelve(mode)) {
    const Held<DeleveHighscore> record =
        Player().highscores->GetDelveHighscoreForMode(mode, CurrentGame().heroData->heroName);
    // A hero without a record in this mode gets an empty text beside the level's sign.
    ShowLevel(record ? std::to_string(record->current) : "");
    ShowGoldRequired(Game().delveGoldRequirement);
  }
}

void UIController::ShowLevel(const std::string& text) {
  Show(levelIcon);
  Show(levelText);
  Show(levelBg);
  SetText(levelText, text);
}

void UIController::ShowGoldRequired(int gold) {
  SetText(goldRequiredText, TintedIcon(28) + std::to_string(gold));
  Show(goldRequiredBg);
}

void UIController::UpdateDeckText() {
  const BoardController& board = Board();
  // Monsters are counted in the main deck alone; the spell deck below adds only to the total.
  int monsters = board.deck.CountOf(
      [](const Held<CardData>& card) { return card->cardClass == CardData::CardClass::monster; });
  int total = board.deck.Count() + board.spellDeck.Count();
  // Bosses add to both numbers. A deck of 10 with 4 monsters, 2 spells and 1 boss shows 13 (5). In
  // lessons they are left out.
  if (!IsTutorial() && CountsBosses(CurrentMode())) {
    total += board.bossDeck.Count();
    monsters += board.bossDeck.Count();
  }
  SetText(deckText,
          PlainIcon(15) + std::to_string(total) + " (" + PlainIcon(7) + std::to_string(monsters) + ")");
  Show(deckBg);
}

// ---------------------------------------------------------------- the tavern

Co UIController::CoSetupTavernBg() {
  // A reference into the run's state: the index drawn or put right below is kept in the run, and
  // SetTavernBgType reads it from there.
  int& tavern = CurrentGame().tavernIndex;
  // The upper end is left out, so this draws 0 to 6, the range that the next line allows.
  if (IsTutorial()) tavern = Chance::Range(0, 7);
  if (tavern < 0 || tavern > 6) tavern = 0;  // a damaged save
  SetTavernBgType(CurrentGame().tavernIndex);
  Log("Tavern index: " + std::to_string(CurrentGame().tavernIndex));
  co_await Seconds(1);
}

void UIController::SetTavernBgType(int type) {
  // The old background goes first, so two never lie over each other.
  Destroy(tavernBgInstance);
  if (tavernBgAnchor) tavernBgInstance = Create("Taverns/Tavern" + std::to_string(type), tavernBgAnchor);
  if (const Ref<SceneObject> table = FindByTag("table"))
    table->Get<Image>()->SetSprite(LoadSpriteWithName("tavernTable" + std::to_string(type)));
}

Sprite UIController::LoadSpriteWithName(const std::string& name) { return Sprite::Load("Taverns/" + name); }

void UIController::SetupDealerAnimation() {
  // The dealer is seated once for this controller; later calls only bring him back to rest.
  if (dealerSetupDone) {
    Game().dealerAnimationController->PlayAnimation(DealerAnimationController::DealerAnimationType::idle);
    return;
  }
  dealerSetupDone = true;
  // A name that is already known stays, so a continued run keeps its dealer.
  if (!IsDealer(dealerAnimationName))
    dealerAnimationName = ChooseDealer();  // otherwise that of the saved run
  // A wish from the start of the run goes before both the saved and the drawn one.
  if (!RunStart::wanted.dealer.empty()) dealerAnimationName = RunStart::wanted.dealer;
  SeatDealer(dealerAnimationName);
}

void UIController::SeatDealer(const std::string& name) {
  // The name must be one of the seats, since what the search finds is used without asking.
  const Seat& seat = *std::find_if(std::begin(seats), std::end(seats),
                                   [&](const Seat& seat) { return seat.dealer == name; });
  const Ref<SceneObject> dealer = Create("Dealer/" + name, dealerAnchor);
  dealer->name = name;
  dealer->SetLocalScale(seat.scale);
  dealer->SetLocalY(dealer->LocalPosition().y + seat.height);
  // The move is the opposite of his seat's height: -80 gives 80 upwards.
  if (name == "Automaton") dealer->Add<TallScreenPlace>()->moved = {0, -seat.height};
  Game().dealerAnimationController->Setup(dealer->Get<MovieClip>());
}

void UIController::DebugDealerAnimation(const std::string& dealerName) {
  // The old dealer has to go first, as SeatDealer adds one and removes none.
  if (const Ref<MovieClip> old = Game().dealerAnimationController->dealerClip) Destroy(old->object);
  SeatDealer(dealerName);
}

Co UIController::CoPlayShopBoxEat(CardClass soldCardClass) {
  shopIsEating = true;
  // Each sale takes its own number. If a second one comes within the two seconds, the first wakes
  // with 1 while meals is 2 and leaves. Only the last sale puts the box back to idle and clears
  // shopIsEating.
  const int meal = ++meals;
  if (ShopBoxClip) ShopBoxClip->GoToAndStop("eat");
  const bool isTaxed = Board().AnyActiveSticker(StickerName::GoldGainBlock);
  static const List<CardClass> worthless{CardClass::monster, CardClass::coin, CardClass::spell};
  // The sound is for a sale that pays: it stays away for these three classes and while the sticker
  // blocks gold.
  if (!isTaxed && !worthless.Contains(soldCardClass)) PlaySound(SoundName::ShopBoxSell);
  co_await Seconds(2);
  if (meal != meals) co_return;  // it chews on the next one
  if (ShopBoxClip) ShopBoxClip->GoToAndStop("idle");
  shopIsEating = false;
}

// ---------------------------------------------------------------- menus

void UIController::Pause() {
  // Takes the lock and asks for its old value in one step, so a second tap or another open menu
  // gets no pause.
  if (std::exchange(Game().canPlay, false)) Create<PauseMenuController>(PauseMenuPrefab)->Display();
}

void UIController::Restart() {
  if (Game().canPlay) Start(GameController::Instance, Game().CoRestart());
}

void UIController::DisplayInventoryMenu() {
  const Ref<InventoryMenuController> menu = Create<InventoryMenuController>(InventoryMenuPrefab);
  // The inventory also opens while play is locked. It is told whether play was on, so that it
  // needn't unlock what something else has locked.
  menu->givesPlayBack = std::exchange(Game().canPlay, false);
  menu->Display(false);
}

void UIController::DisplayTutorialMenu() {
  Game().canPlay = false;
  Create<TutorialMenuController>(TutorialMenuPrefab)->Display();
}

// The menu is handed back so that the caller can wait for its isDone.
Ref<SaveCurrencyMenuController> UIController::DisplaySaveCurrencyMenu() {
  const Ref<SaveCurrencyMenuController> menu = Create<SaveCurrencyMenuController>(SaveCurrencyMenuPrefab);
  menu->Display();
  return menu;
}

Ref<BoostVevozoMenuController> UIController::DisplayBoostVevozoMenu() {
  const Ref<BoostVevozoMenuController> menu = Create<BoostVevozoMenuController>(BoostVevozoMenuPrefab);
  menu->Display();
  return menu;
}

// ---------------------------------------------------------------- the end of a run

std::function<void()> UIController::BookResult(bool isWin) {
  // Asked first, so a run that is both a delve and a challenge gets the delve's menu.
  if (IsDelve(CurrentMode())) return Book<DelveResultMenuController>(this, DelveResultMenuPrefab, isWin);
  if (IsChallenge(CurrentVariant())) return Book<ChallengeEndMenu>(this, ChallengeResultMenuPrefab, isWin);
  return Book<ResultMenuController>(this, ResultMenuPrefab, isWin);
}

void UIController::DisplayResultMenu(bool isWin) {
  // The last pair of brackets calls the function just made, so booking and showing follow each
  // other at once; the two below do the same.
  Book<ResultMenuController>(this, ResultMenuPrefab, isWin)();
}
void UIController::DisplayDelveResultMenu(bool isWin) {
  Book<DelveResultMenuController>(this, DelveResultMenuPrefab, isWin)();
}
void UIController::DisplayChallengeResultMenu(bool isWin) {
  Book<ChallengeEndMenu>(this, ChallengeResultMenuPrefab, isWin)();
}

Co UIController::CoCheckForInterstitials(std::function<void(bool)> callback) {
  if (AdPolicyManager::Instance && AdPolicyManager::Instance->ShouldShowInterstitial()) {
    // Shared, because the ad's functions may be called after this one has moved on. It is true
    // before the ad is asked for, so an answer that comes at once isn't overwritten. Either of the
    // two functions ends the wait.
    const auto isShowing = std::make_shared<bool>(true);
    AdsMediationManager::Instance->ShowInterstitial(
        AdsMediationManager::InterstitialPlacementNames::Level_Complete,
        [isShowing](const AdsService::Told& ad) {
          Log("Interstitial finished with: " + ad.placement);
          *isShowing = false;
        },
        [isShowing] { *isShowing = false; });
    co_await Until([isShowing] { return !*isShowing; });
  }
  // Reached with or without an ad, and with true in both cases, so the result menu always follows.
  callback(true);
  co_await NextFrame();
}
