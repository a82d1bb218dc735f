/*
 * Shows the leaderboard of one mode at a time, with the player's own place. Arrows, slider and
 * login all lead to DisplayHighscoreMode, which bars further choices, clears the old rows and
 * sends two requests: for the top scores and for the player's score. Their answers may come in
 * either order; each fills its part and calls Answered, which allows choosing again after the
 * second. Scores arrive packed into one number that Packed takes apart, and Fill picks the row's
 * layout by currentLoadedMode.
 */
#include "live/HighscoreMenuController.h"

#include "app/FMODAudioManager.h"
#include "gamedata/HeroData.h"
#include "platform/base/Preferences.h"
#include "platform/drawing/Canvas.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/ScrollView.h"
#include "platform/touch/Slider.h"
#include "playerdata/HighscoreData.h"
#include "services/GameServiceManager.h"
#include "table/screens/ModeNames.h"
#include "table/screens/ResultMenuItemController.h"
#include "widgets/QuietTavern.h"

DESCRIBE(HighscoreMenuController)

using Mode = GameMode::Mode;

namespace {

// The modes in the order in which the arrows step through them; selectionIndex counts in this
// list, while the slider's value is the number of the Mode itself.
const List<Mode>& ModesOfArrows() {
  using enum GameMode::Mode;
  static const List<Mode> modes{classic,       classicDraft,        classicConstructed, standard,
                                standardDraft, standardConstructed, advanced,           expert};
  return modes;
}

}  // namespace

void HighscoreMenuController::Display() {
  previousButton->onClick.Join(this, [this] { Toggle(-1); });
  nextButton->onClick.Join(this, [this] { Toggle(1); });
  slider->onChanged.Join(this, [this](float) { UpdateHighscoreName(); });
  slider->onReleased.Join(this, [this] { DisplayHighscoreWithIndex(); });
  GameServiceManager::OnLogin.Join(this, [this] { OnLogin(); });
  PlayerResultItem->object->SetActive(false);
  highscoreNameText->SetText(NameOfMode(Mode::classic));
  loadText->SetText(Localization::Get("error.loading"));
  quiet->Wait();
  Open("HighscoreMenu");
  Start(this, CoDisplay());
}

Co HighscoreMenuController::CoDisplay() {
  constexpr float hasSlidIn = 1.1f;
  co_await Seconds(hasSlidIn);
  // Where no service is available there is nothing to wait for, so the mode is displayed as if
  // signed in.
  if (Services::games->IsSignedIn() || !Services::games->IsAvailable()) {
    DisplayHighscoreMode(Mode::classic);
    co_return;
  }
  // Set before the login starts, as OnLogin ignores news that nobody waits for. The preference is
  // cleared too, since after a former sign-out AutoLogin would do nothing.
  canCheckForAutoLogin = true;
  Preferences::Game().SetBool("autoLoginIsDisabled", false);
  Preferences::Game().Save();
  GameServiceManager::Instance->AutoLogin();
}

void HighscoreMenuController::OnLogin() {
  // Taking the flag back at once lets one login count; later ones don't touch the mode on display.
  if (!std::exchange(canCheckForAutoLogin, false)) return;
  if (Services::games->IsSignedIn()) {
    DisplayHighscoreMode(Mode::classic);
    return;
  }
  loadText->SetText(Localization::Get("error.authFailed"));
  quiet->Show(true);
}

// ---------------------------------------------------------------- choosing a mode

void HighscoreMenuController::Toggle(int dir) {
  if (!canLoadHighscore) return;  // else a mode would be skipped
  const int count = ModesOfArrows().Count();
  // Adding count keeps the remainder from going negative. With 8 modes, a step back from 0 gives
  // (0 - 1 + 8) % 8 = 7, and a step on from 7 gives 16 % 8 = 0.
  selectionIndex = (selectionIndex + dir + count) % count;
  DisplayHighscoreMode(ModesOfArrows()[selectionIndex]);
}

// Follows the finger with name and sound alone; the scores are asked for on release, so that
// sliding past a mode sends no request.
void HighscoreMenuController::UpdateHighscoreName() {
  FMODAudioManager::Instance->PlaySoundEvent(FMODAudioManager::FMODSoundEvent::SliderMove, true);
  highscoreNameText->SetText(NameOfMode(Mode(int(slider->Value()))));
}

void HighscoreMenuController::DisplayHighscoreWithIndex() {
  DisplayHighscoreMode(Mode(int(slider->Value())));
}

void HighscoreMenuController::DisplayHighscoreMode(Mode mode) {
  // currentLoadedMode begins as expert, so the first call, for classic, isn't taken for a repeat.
  if (!canLoadHighscore || mode == currentLoadedMode) return;
  canLoadHighscore = false;
  answers = 0;
  currentLoadedMode = mode;
  // A mode that the arrows leave out keeps the old index, and the arrows go on from there.
  if (ModesOfArrows().Contains(mode)) selectionIndex = ModesOfArrows().IndexOf(mode);
  slider->SetValue(float(mode));
  // Adds the CanvasGroup if need be; Answered relies on finding it.
  slider->object->GetOrAdd<CanvasGroup>()->isInteractable = false;
  highscoreNameText->SetText(NameOfMode(mode));
  for (const Ref<Text>& text : {loadText, playerLoadText}) text->SetText(Localization::Get("error.loading"));
  PlayerResultItem->object->SetActive(false);
  for (const Ref<ResultMenuItemController>& row : resultItems) Destroy(row->object);
  resultItems.Clear();
  quiet->Wait();
  ShowOneLine();

  // The requests come last: an answer must find the count at 0 and the old rows gone.
  const std::string leaderboard = "highscore" + NameOf(mode);
  GameServiceManager::Instance->GetTopScoresForLeaderboard(
      leaderboard, {this, [this](const List<GameServices::Score>& scores) { ShowTopScores(scores); }});
  GameServiceManager::Instance->GetPlayerScoreForLeaderboard(
      leaderboard,
      {this, [this](const std::optional<GameServices::Score>& score) { ShowPlayerScore(score); }});
}

// While loadText says something, playerLoadText is off. Once top scores have come, loadText is
// empty and playerLoadText takes the place; if the player's own row is on, that text is empty as
// well and nothing covers the row.
void HighscoreMenuController::ShowOneLine() {
  loadText->object->SetActive(!PlayerResultItem->object->IsSwitchedOn());
  playerLoadText->object->SetActive(loadText->GetText().empty());
}

void HighscoreMenuController::Answered() {
  ShowOneLine();
  // The first answer makes it 1 and leaves; the second makes it 2 and frees arrows and slider.
  if (++answers < 2) return;
  canLoadHighscore = true;
  slider->object->Get<CanvasGroup>()->isInteractable = true;
}

// ---------------------------------------------------------------- the rows

namespace {

struct Packed {
  int score = 0, difficulty = 0, hero = 0;
  explicit Packed(int64_t value) { GameServiceManager::Decode(value, score, difficulty, hero); }
  bool IsReadable() const {
    constexpr int hardest = 10;
    // Three zeros count as no score at all. A difficulty of 10 still passes, 11 doesn't, nor does
    // a hero number without a name.
    const bool isEmpty = score == 0 && difficulty == 0 && hero == 0;
    return !isEmpty && difficulty <= hardest && IsNamed(HeroData::HeroName(hero));
  }
};

}  // namespace

// A score that can't be read leaves a gap in the ranks.
void HighscoreMenuController::ShowTopScores(const List<GameServices::Score>& scores) {
  loadText->SetText(scores.IsEmpty() ? Localization::Get("error.highscoreempty") : "");
  for (int i = 0; i < scores.Count(); ++i) {
    if (!Packed(scores[i].value).IsReadable()) continue;
    resultItems.Add(Create<ResultMenuItemController>(ResultItemPrefab, scrollUI->content));
    // The rank is the place in the answer and not among the rows: if the second of three can't be
    // read, the rows bear 1 and 3.
    Fill(resultItems.Last(), i + 1, scores[i].value, scores[i].playerName);
  }
  // Goes by the rows made, so it also shows when scores came but none could be read.
  quiet->Show(resultItems.IsEmpty());
  Answered();
}

void HighscoreMenuController::ShowPlayerScore(const std::optional<GameServices::Score>& score) {
  const bool isShown = score && Packed(score->value).IsReadable();
  if (isShown) Fill(PlayerResultItem, score->rank, score->value, Services::games->PlayerName());
  // Switched before Answered, because ShowOneLine asks whether this row is on.
  PlayerResultItem->object->SetActive(isShown);
  playerLoadText->SetText(isShown ? "" : Localization::Get("error.noscore"));
  Answered();
}

void HighscoreMenuController::Fill(const Ref<ResultMenuItemController>& row, int rank, int64_t packed,
                                   const std::string& name) const {
  // Bound by position, in the order in which Packed declares its fields; changing that order would
  // swap the values here without an error. The mode is still the one asked for, since no other can
  // be chosen until both answers are in.
  const auto [score, difficulty, hero] = Packed(packed);
  switch (currentLoadedMode) {
    case Mode::classic:
    case Mode::classicDraft:
    case Mode::classicConstructed:
      row->Setup(rank, score, name);
      break;
    case Mode::classicDelve:
      row->SetupClassicDelve(rank, score, name);
      break;
    case Mode::standardDelve:
    case Mode::ascension:
      row->SetupStandardDelve(rank, score, hero, name);
      break;
    // The remaining modes, such as standard and expert, show difficulty and hero too.
    default:
      row->Setup(rank, score, name, difficulty, hero);
  }
}

Co HighscoreMenuController::CoGetPlayerUpgradeData(Ref<ResultMenuItemController> resultItem,
                                                   std::string playerID, std::string leaderboardID) {
  co_await GameServiceManager::Instance->CoDownloadPlayerUpgradeData(
      playerID, leaderboardID, [resultItem](Held<HighscoreData> record) {
        // The row may be gone when the download ends, as choosing another mode destroys the rows.
        if (record && resultItem) resultItem->UpdatePlayerUpgradeData(record);
      });
}
