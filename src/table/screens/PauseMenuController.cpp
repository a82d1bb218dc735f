/*
 * Fills the pause menu from the current run and the stored settings, and carries out what the
 * player presses there. Display joins the handlers, sets the sliders, describes the game and then
 * removes or dims what this kind of game does not offer. Close, Restart and Tutorial first ask
 * BeginToClose and do nothing if it refuses. Of the ways out, only Close gives play back through
 * canPlay; the others lead to a new run, another menu or another scene.
 */
#include "table/screens/PauseMenuController.h"

#include <optional>

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "app/PlayerSettings.h"
#include "app/UIUtility.h"
#include "app/WaitOverlay.h"
#include "online/VersionChecker.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Slider.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "services/AnalyticsManager.h"
#include "table/daily/DailyGameManager.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/DebugMenuController.h"
#include "table/screens/ModeNames.h"
#include "table/screens/UIController.h"
#include "table/screens/VersionMenuController.h"

DESCRIBE(PauseMenuController)

using VolumeType = FMODAudioManager::FMODVolumeType;

namespace {

// Belongs to the current mode and hero together. ShowGame takes a value above 0 as the sign that a
// restart costs depth.
int Depth() { return Player().highscores->DelveDepth(CurrentMode(), CurrentGame().heroData->heroName); }

// "Expert, Difficulty 3": what is played, and how hard or how deep.
std::string DescribeGame() {
  const GameState& game = CurrentGame();
  const std::string name = NameOfGame(*game.gameMode);
  const auto with = [](const char* term, int number) {
    return ", " + Localization::Get(term) + " " + std::to_string(number);
  };
  // Delve is asked first, so such a mode shows its depth even if it has difficulties too.
  // Ascension gets its level without a term: level 7 follows the name as " 7".
  if (IsDelve(CurrentMode())) return name + with("game.depth", Depth());
  if (HasDifficulties(CurrentMode())) return name + with("game.difficulty", game.difficulty);
  return CurrentMode() == GameMode::Mode::ascension ? name + " " + std::to_string(AscensionLevel()) : name;
}

}  // namespace

void PauseMenuController::Display() {
  ListenToControls();
  soundSlider->SetValue(PlayerSettings::Volume(VolumeType::Sound));
  musicSlider->SetValue(PlayerSettings::Volume(VolumeType::Music));
  interactionSlider->SetValue(float(Records().currentInteractionMode));
  ShowGame();
  HideWhatIsNotOffered();
  Open("PauseMenu");
}

void PauseMenuController::ListenToControls() {
  const std::pair<Ref<Button>, void (PauseMenuController::*)()> buttons[] = {
      {continueButton, &PauseMenuController::Close},
      {RestartButton, &PauseMenuController::Restart},
      {QuitButton, &PauseMenuController::Quit},
      {tutorialButton, &PauseMenuController::Tutorial},
      {DailyQuestButton, &PauseMenuController::DisplayDailyQuests},
      {DebugButton, &PauseMenuController::SendDebugLog}};
  // `press` is copied into the handler, since the table above is gone once this method returns.
  for (const auto& [button, press] : buttons) button->onClick.Join(this, [this, press] { (this->*press)(); });
  soundSlider->onChanged.Join(this, [this](float amount) { OnSoundSliderScrolled(amount); });
  musicSlider->onChanged.Join(this, [this](float amount) { OnMusicSliderScrolled(amount); });
  interactionSlider->onChanged.Join(this, [this](float amount) { OnInteractionSliderScrolled(amount); });
}

void PauseMenuController::ShowGame() {
  modeText->SetText(IsTutorial() ? Localization::Get("button.tutorial") : DescribeGame());
  bannerImg->SetSprite(menuAtlas.Find("modeMenuBanner1"));
  modeIcon->SetSprite(
      menuAtlas.Find("modeIcon_" + (IsTutorial() ? "tutorial" : GamePictureName(*CurrentGame().gameMode))));
  // Has to follow SetSprite, because the size is taken from the picture that is set.
  modeIcon->SetNativeSize();
  // At depth 5 the button says 4, the depth at which the new run will start.
  if (Depth() > 0)  // who gives up comes up by one
    restartButtonText->SetText(Localization::Get("pausemenu.restart") + "<br>" +
                               Localization::Get("game.depth") + ": " + std::to_string(Depth() - 1));
}

void PauseMenuController::HideWhatIsNotOffered() {
  // Only the first case that fits is applied, so a tutorial is not tested for being a daily game
  // or a challenge.
  if (IsTutorial()) {
    for (const Ref<SceneObject>& part : {RestartButton->object, DebugButton->object, interactionSliderUI})
      part->SetActive(false);
  } else if (IsDaily()) {
    RestartButton->object->SetActive(false);
  } else if (IsChallenge(CurrentVariant())) {
    // A challenge keeps the button in sight, pale and without effect. It is still switched on, so
    // the quit button below keeps its place.
    RestartButton->SetInteractable(false);
    restartButtonText->SetAlpha(0.2f);
  }
  if (!RestartButton->object->IsSwitchedOn()) QuitButton->object->SetLocalX(0);
  if (!PlayerUnlocks().dailyQuestsUnlocked) DailyQuestButton->object->SetActive(false);
  // Counts just the buttons still switched on, which is why the hiding above must be done first.
  const List<Ref<Button>> more = moreUI->GetAllBelow<Button>().Where(
      [](const Ref<Button>& button) { return button->object->IsSwitchedOn(); });
  constexpr float gap = 20;  // they share the row
  // One gap is added to the row because n buttons have only n - 1 gaps between them. Three buttons
  // in a row of 580 get (580 + 20) / 3 - 20 = 180 each, and 3 * 180 + 2 * 20 fills the 580 again.
  for (const Ref<Button>& button : more)
    button->object->SetSize({(moreUI->Size().x + gap) / float(more.Count()) - gap, button->object->Size().y});
}

// ---------------------------------------------------------------- the ways out

void PauseMenuController::Close() {
  if (!BeginToClose()) return;
  Game().canPlay = true;
  SlideOut();
}

void PauseMenuController::Restart() {
  if (!BeginToClose()) return;
  // The loss is reported before the new run starts, while hero, mode and difficulty are still
  // those of the run given up. A tutorial does not count as a loss.
  if (!IsTutorial())
    AnalyticsManager::Instance->ReportGameLost(CurrentGame().heroData->heroName, CurrentMode(),
                                               CurrentGame().difficulty);
  // Runs on the GameController and not on this menu, which is about to slide out.
  Start(GameController::Instance, Game().CoRestartRun());
  SlideOut();
}

void PauseMenuController::Quit() { LoadManager::Instance->LoadScene("MainScene", 350); }

void PauseMenuController::Tutorial() {
  if (!BeginToClose()) return;
  Hud().DisplayTutorialMenu();
  SlideOut();
}

// Opens on top: the pause menu is not closed, and canPlay stays as it is.
void PauseMenuController::DisplayDailyQuests() { OpenMenu(DailyQuestMenuPrefab); }

void PauseMenuController::SendDebugLog() { Start(this, CoCheckVersion()); }

// Faults of an old version are of no use: whoever has one is led to the store instead.
Co PauseMenuController::CoCheckVersion() {
  using Answer = VersionChecker::VersionResponseCallback;
  std::optional<Answer> answer;  // none when the player waits no longer
  const Ref<VersionChecker> checker = DailyGameManager::Instance->Get<VersionChecker>();
  co_await WaitOverlay::CoWaitWithCross(checker->CoCheckVersion([&answer](Answer given) { answer = given; }));
  // An empty answer equals no value, so a wait that the player broke off passes this test and ends
  // at the next one, without a message.
  if (answer == Answer::requestFailed)  // the menu stays: he can try again
    co_return UIUtility::DisplayNativeMessage(Localization::Get("pausemenu.report"),
                                              Localization::Get("daily.unknown"));
  // BeginToClose is asked only once there is an answer to act on; before that the menu must stay
  // usable.
  if (!answer || !BeginToClose()) co_return;
  if (answer == Answer::needsUpdate)
    Create<VersionMenuController>(VersionMenuPrefab)->Display();
  else
    Create<DebugMenuController>(DebugMenuPrefab)->Display();
  SlideOut();
}

// ---------------------------------------------------------------- sliders

void PauseMenuController::OnSoundSliderScrolled(float amount) { ChangeVolume(VolumeType::Sound, amount); }
void PauseMenuController::OnMusicSliderScrolled(float amount) { ChangeVolume(VolumeType::Music, amount); }

void PauseMenuController::ChangeVolume(VolumeType type, float amount) {
  FMODAudioManager::Instance->PlaySoundEvent(SoundName::SliderMove, false);
  PlayerSettings::SetVolume(type, amount);
}

// The cast drops the fraction, so 1.9 would select mode 1. Display does the reverse, which means
// the slider's range has to match the values of InteractionMode.
void PauseMenuController::OnInteractionSliderScrolled(float amount) {
  Records().currentInteractionMode = InteractionMode(int(amount));
}
