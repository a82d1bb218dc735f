/*
 * Runs the row of one day: its game, its result and a single button. Setup draws what is known at
 * once, then asks for the day's ranking, and Apply turns the answer into one offer. Each offer
 * goes through Offer, which stores in buttonType what Select later acts on, so caption and action
 * change together. Beginning a game and asking how it ended are started on the daily manager
 * instead of this row. When a game hasn't begun, CoBegin asks for the ranking again and watches
 * for a payment that comes late.
 */
#include "live/weekly/WeeklyItemController.h"

#include <algorithm>

#include "app/LoadManager.h"
#include "gamedata/DailyDate.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/BallancingData.h"
#include "playerdata/DailyGameData.h"
#include "playerdata/GameDataManager.h"
#include "playerdata/Player.h"
#include "playerdata/RecordEvents.h"
#include "playerdata/WeeklyTrialData.h"
#include "table/board/Card.h"
#include "table/cards/HeroViews.h"
#include "table/cards/TextUtility.h"
#include "table/daily/DailyGameManager.h"
#include "table/daily/DailyResultMenuController.h"

DESCRIBE(WeeklyItemController)

using Icon = TextUtility::TextIcon;

namespace {

std::string Say(const std::string& term) { return Localization::Get(term); }
DailyGameManager& Daily() { return *DailyGameManager::Instance; }

void Tilt(const Ref<SceneObject>& card) { card->SetLocalAngles({0, 0, float(Chance::Range(-3, 3))}); }

}  // namespace

// ---------------------------------------------------------------- the day

void WeeklyItemController::Setup(DateTime date) {
  // The date comes first, because the game, the fee and the saved run are all looked up by it.
  dayOfWeek = date;
  playButton->onClick.Join(this, [this] { Select(); });
  RecordEvents::OnGoldChanged.Join(this, [this] { UpdatePrice(); });
  playButton->object->SetActive(false);  // until the day's ranking says what it does
  resultText->SetText("");
  ShowGame();
  Start(this, CoSetup());
}

Held<DailyGameData> WeeklyItemController::Game() const { return Daily().GameOf(dayOfWeek); }

bool WeeklyItemController::HasHero() const {
  const HeroData::HeroName hero = Game()->HeroName;
  // The Knight counts as owned without standing in the list of unlocked heroes.
  return hero == HeroData::HeroName::Knight || Player().unlocks->unlockedHeroes.Contains(hero);
}

void WeeklyItemController::ShowGame() {
  // The order has to match the numbers of DayOfWeek, with Sunday at 0, since they index this
  // array.
  static constexpr const char* days[] = {"Sunday",   "Monday", "Tuesday", "Wednesday",
                                         "Thursday", "Friday", "Saturday"};
  const Held<DailyGameData> game = Game();
  ShowBoard(game->Mode);
  ShowHero(heroCharCard, GameDataManager::Instance->GetHeroDataFromHeroName(game->HeroName));
  Tilt(cardUI);
  savedGameIcon->SetActive(false);
  std::string text = Say(std::string("challenge.") + days[dayOfWeek.DayOfWeek()]) + ", " +
                     TextUtility::GetShortDate(dayOfWeek) + "<br>" + Say(NameOf(game->Mode) + ".name");
  // The two classic modes are shown without a difficulty.
  if (game->Mode != GameMode::Mode::classic && game->Mode != GameMode::Mode::classicDraft)
    text += ", " + Say("game.difficulty") + " " + std::to_string(game->Difficulty);
  infoText->SetText(text);
  heroNameText->SetText(NameOfHero(game->HeroName));
}

Co WeeklyItemController::CoSetup() {
  switch (CompareDate(dayOfWeek, Daily().currentDate)) {
    case DateComparisonResult::Future: {
      if (Daily().SavedRunOf(dayOfWeek)) break;  // he has flown west, or his clock is behind
      // A day to come without a saved run ends here: no ranking is asked for, and the button stays
      // hidden as Setup left it.
      const int days = DaysUntil(Daily().currentDate, dayOfWeek);
      timeText->SetText(Say("daily.startsin") + " " + std::to_string(days) + " " +
                        Say(days > 1 ? "daily.days" : "daily.day"));
      co_return;
    }
    case DateComparisonResult::Today:
      Start(this, CoUpdateTimeLeft());
      break;
    case DateComparisonResult::Past:
      timeText->SetText(Say("daily.ended"));
      break;
  }
  resultText->SetText(Say("error.loading"));
  // A saved run is offered before the ranking is there, so a slow answer doesn't keep the player
  // from going on.
  if (Daily().SavedRunOf(dayOfWeek)) OfferToGoOn();
  co_await CoAskForRanking(false);
}

// When no game has begun, the row says so, unless the player has won the day elsewhere.
Co WeeklyItemController::CoAskForRanking(bool wasInVain) {
  // First how his own game ended, else it would still be going on there. That counts though he leaves.
  co_await Start(&Daily(), Daily().CoEndDailyGame(dayOfWeek, [](bool) {}));
  // The callback writes into this local by reference, which holds because the request is awaited
  // right here.
  Held<DailyHighscoreData> ranking;
  co_await Daily().CoGetDailyHighscoreDataWithDate(
      dayOfWeek, [&ranking](Held<DailyHighscoreData> answer) { ranking = std::move(answer); });
  if (ranking) Apply(*ranking);
  // Only the text changes here. The button keeps its last offer, so a saved run can be continued
  // without a ranking.
  if (!ranking || (wasInVain && buttonType != ButtonType::leaderboard))
    resultText->SetText(Say("daily.unknown"));
}

Co WeeklyItemController::CoUpdateTimeLeft() {
  // Taken once, so that the loop ends when the clock moves on to another day.
  const DateTime today = DateTime::Now();
  while (IsToday(today)) {
    timeText->SetText(Say("daily.endsin") + " " + TimeLeftToday());
    co_await Seconds(1);
  }
  timeText->SetText(Say("daily.ended"));
}

WeeklyItemController::DateComparisonResult WeeklyItemController::CompareDate(const DateTime& target,
                                                                             const DateTime& reference) {
  using enum DateComparisonResult;
  // Only the dates count: 00:01 and 23:59 of one day are Today.
  return target.Date() == reference.Date() ? Today : target.Date() < reference.Date() ? Past : Future;
}

int WeeklyItemController::DaysInPast(int targetDay, const DateTime& today) {
  // On a Wednesday (3), Friday (5) gives (3 - 5 + 7) % 7 = 5 days back. The 7 keeps the left side
  // from going below zero, where % would give a negative rest. The same weekday gives 0 and is
  // taken as a full week ago.
  const int days = (today.DayOfWeek() - targetDay + 7) % 7;
  return days == 0 ? 7 : days;
}

int WeeklyItemController::DaysUntil(const DateTime& current, const DateTime& target) {
  // From Saturday (6) to Monday (1) it is (1 - 6 + 7) % 7 = 2. The same weekday would give 0 and
  // is raised to 1.
  return std::max(1, (target.DayOfWeek() - current.DayOfWeek() + 7) % 7);
}

// ---------------------------------------------------------------- what it offers

void WeeklyItemController::Offer(ButtonType type, const std::string& caption) {
  buttonType = type;
  playButtonText->SetText(caption);
  // Undoes the fading of an earlier offer, so a caller that wants a faint label has to fade it
  // after this call.
  playButtonText->SetAlpha(1);
  playButton->object->SetActive(true);
}

void WeeklyItemController::OfferToGoOn() {
  savedGameIcon->SetActive(true);
  Offer(ButtonType::continuePlay, Say("button.continue"));
}

void WeeklyItemController::OfferNewTry() {
  const std::string price = TextUtility::GetAdsDisplayTextWithCurrency(1, BallancingData::restartFee);
  // Once the day is paid the price is left out, which is how CoShowPayment tells that a late
  // payment has arrived.
  Offer(ButtonType::replay, Say("button.restart") + (Daily().IsPaid(dayOfWeek) ? "" : "<br>(" + price + ")"));
}

void WeeklyItemController::OfferForGold(ButtonType type, const std::string& term, int fee,
                                        const std::string& lineBreak) {
  Offer(type, Say(term) + (fee == 0 ? ""
                                    : lineBreak + "(<color=" + TextUtility::GetColorByTag("#ColorGold") +
                                          ">" + TextUtility::GetIconForText(Icon::currency) +
                                          std::to_string(fee) + "</color>)"));
  // Has to follow Offer, which sets the alpha to 1. The button can still be pressed; CoPlayForGold
  // checks the gold again.
  playButtonText->SetAlpha(Player().unlocks->pouchState->currentFill >= fee ? 1 : 0.2f);
}

void WeeklyItemController::OfferToPlay() {
  if (IsOfToday())
    OfferForGold(ButtonType::play, "button.play", FeeOfDay(), " ");
  else
    OfferForGold(ButtonType::catchup, "button.catchup", FeeOfDay(), "<br>");
}

// Another day was paid, and perhaps there isn't enough gold left for this one.
void WeeklyItemController::UpdatePrice() {
  // buttonType begins as play, so without the first test a change of gold would bring up the
  // button of a day that has no offer yet.
  if (!playButton->object->IsSwitchedOn() || Daily().IsPaid(dayOfWeek)) return;
  if (buttonType == ButtonType::play || buttonType == ButtonType::catchup) OfferToPlay();
  if (buttonType == ButtonType::replay) OfferNewTry();
}

bool WeeklyItemController::IsOfToday() const {
  return CompareDate(dayOfWeek, Daily().currentDate) == DateComparisonResult::Today;
}

int WeeklyItemController::FeeOfDay() const {
  // Yesterday gives 1 and so the first fee, the same weekday gives 7 and so the seventh; the list
  // needs seven entries.
  return IsOfToday() ? BallancingData::gameFee
                     : BallancingData::catchUpFee[DaysInPast(dayOfWeek.DayOfWeek(), Daily().currentDate) - 1];
}

void WeeklyItemController::Apply(const DailyHighscoreData& ranking) {
  const std::string players =
      Say("challenge.players") + ": " + std::to_string(ranking.dailyHighscoreData.Count()) + "<br>";
  const std::string result = Say("challenge.result") + ": ";
  const Held<DailyHighscore> own = ranking.dailyHighscoreData.Find(IsPlayer);
  const bool isWon = own && own->hasCompletedGame && own->isWin;
  savedGameIcon->SetActive(false);
  // Either sign is enough: an unfinished row in the ranking, or a saved run on this device that
  // the ranking may not show.
  const bool goesOn = (own && !own->hasCompletedGame) || Daily().SavedRunOf(dayOfWeek);
  if (isWon) {  // he may have begun to play it again
    resultText->SetText(players + ResultOfWonDay(ranking));
    Offer(ButtonType::leaderboard, Say("button.leaderboard"));
    // Replaces the offer of the leaderboard, while the text with the won result stays.
    if (goesOn) OfferToGoOn();
  } else if (goesOn) {
    resultText->SetText(result + Say("daily.unfinished"));
    OfferToGoOn();
  } else if (!own) {
    ApplyUnplayed(players);
  } else {
    resultText->SetText(players + result + Say("daily.failed"));
    OfferNewTry();
  }
}

// The first case that fits wins: what is paid or has a result still to be told goes on, an owned
// hero can be played for gold, and today's game with another hero can be tried. A past day with a
// hero that isn't owned gets a text about unlocking him and no new offer.
void WeeklyItemController::ApplyUnplayed(const std::string& players) {
  resultText->SetText(players);
  if (Daily().IsPaid(dayOfWeek) || Daily().HasUntoldResult(dayOfWeek)) return OfferToGoOn();
  if (HasHero()) return OfferToPlay();
  if (IsOfToday())
    return Offer(ButtonType::trial,
                 Say("button.try") + "<br>(" +
                     TextUtility::GetAdsDisplayTextWithTreasure(1, BallancingData::trialFee) + ")");
  resultText->SetText(players + Replace(Say("challenge.unlockhero"), "#", NameOfHero(Game()->HeroName)));
}

// Needs a won row of the player's own, which Apply has made sure of; otherwise place would be -1
// and no valid index.
std::string WeeklyItemController::ResultOfWonDay(const DailyHighscoreData& ranking) const {
  auto winners = ranking.dailyHighscoreData.Where(
      [](const Held<DailyHighscore>& row) { return row->hasCompletedGame && row->isWin; });
  // Equal scores keep the order of the ranking. With 90, 70 and 70, and the player's row last,
  // place is 2 and the text gives rank 3 of 3.
  std::stable_sort(winners.begin(), winners.end(),
                   [](const auto& a, const auto& b) { return a->score > b->score; });
  const int place = winners.FindIndex(IsPlayer);
  return Say("challenge.result") + ": " + Say("daily.completed") + "<br>" + Say("challenge.score") + ": " +
         TextUtility::GetIconForText(Icon::gold) + std::to_string(winners[place]->score) + "<br>" +
         Say("daily.rank") + ": " + std::to_string(place + 1) + " " + Say("daily.of") + " " +
         std::to_string(winners.Count());
}

// ---------------------------------------------------------------- what its button does

void WeeklyItemController::Select() {
  // Further presses are dropped until CoSelect has run to its end, so one row can't begin or pay
  // for two games at once.
  if (!isSelecting) Start(this, CoSelect());
}

Co WeeklyItemController::CoSelect() {
  isSelecting = true;
  switch (buttonType) {
    case ButtonType::play:
    case ButtonType::catchup:
      co_await CoPlayForGold();
      break;
    case ButtonType::continuePlay:
      // The empty callback means that going on takes no payment.
      co_await CoBegin(Daily().CoStartDailyGameForDate(dayOfWeek, {}));
      break;
    case ButtonType::leaderboard:
      Create<DailyResultMenuController>(DailyLeaderBoardPrefab)->Display(dayOfWeek);
      break;
    case ButtonType::replay:
    case ButtonType::trial:
      co_await CoPlayForAdOrCoins(buttonType == ButtonType::trial);
      break;
  }
  isSelecting = false;
}

Co WeeklyItemController::CoPlayForGold() {
  const int fee = Daily().IsPaid(dayOfWeek) ? 0 : FeeOfDay();
  if (!Player().unlocks->HasGoldFor(fee)) co_return;
  // The gold is taken in the callback and not here, so a start that fails before calling it costs
  // nothing. It holds just the number, and so doesn't depend on this row.
  co_await CoBegin(
      Daily().CoStartDailyGameForDate(dayOfWeek, [fee] { Player().unlocks->RemoveGoldFromVevozo(fee); }));
}

// A watched advertisement pays at once, coins only when the server lets him play.
Co WeeklyItemController::CoPlayForAdOrCoins(bool isTrial) {
  using Placement = RewardedAd::Placement;
  // Stays null for a day that is paid already, and then nothing is asked or taken. The name hides
  // the member payment, which is the routine of CoShowPayment.
  Held<AdOrCoins> payment;
  if (!Daily().IsPaid(dayOfWeek)) {
    payment =
        isTrial ? AdOrCoins::Ask(AdOrCoins::Coin::treasure, BallancingData::trialFee, Placement::Weekly_Trial)
                : AdOrCoins::Ask(AdOrCoins::Coin::currency, BallancingData::restartFee,
                                 Placement::Weekly_Restart);
    co_await payment;
    // The question may have stood open for a while, so the day is checked again before anything is
    // taken.
    if (!payment->isAgreed || Daily().IsTooLateFor(dayOfWeek)) co_return;
  }
  // Holds copies of the payment and the date and not this row, so it can still run when the row is
  // gone.
  const auto pay = [payment, isTrial, day = dayOfWeek] {
    if (payment) payment->Take();
    if (!isTrial) return;
    WeeklyTrialData& trial = *Records().weeklyTrialData;
    trial.hasUsedWeeklyTrial = true;
    trial.usedTrialOnDayOfWeek = day.DayOfWeek();
  };
  if (payment && payment->isWatched) Daily().PayOnce(dayOfWeek, pay);
  co_await CoBegin(isTrial ? Daily().CoStartDailyGameForDate(dayOfWeek, pay)
                           : Daily().CoRestartDailyGameForDate(dayOfWeek, pay));
}

Co WeeklyItemController::CoBegin(Co game) {
  // Read before the start, which may change it. When it is true no game was expected to begin, so
  // CoAskForRanking doesn't treat the attempt as vain.
  const bool isOver = Daily().HasUntoldResult(dayOfWeek);  // then he only hears how it ended
  co_await Start(&Daily(), std::move(game));
  if (!LoadManager::Instance->canLoad) co_return;
  if (Records().userID.empty()) {  // he has just said no himself
    // A day that is paid stays playable even though no user id is there to ask a ranking for.
    if (Daily().IsPaid(dayOfWeek)) OfferToGoOn();
    co_return;
  }
  resultText->SetText(Say("daily.unknown"));
  Start(this, CoAskForRanking(!isOver));
  // The earlier wait is stopped first, so that one routine at most changes the button when the
  // payment comes.
  Stop(payment);
  payment = Start(this, CoShowPayment());
}

// Who has left the wait for a slow server may have paid all the same.
Co WeeklyItemController::CoShowPayment() {
  if (Daily().IsPaid(dayOfWeek)) co_return;
  co_await Until([this] { return Daily().IsPaid(dayOfWeek); });
  // A new try keeps its kind of button and just loses the price; the other offers turn into going
  // on.
  if (buttonType == ButtonType::replay)
    OfferNewTry();
  else
    OfferToGoOn();
}
