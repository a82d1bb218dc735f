/*
 * Runs the main menu: it builds the buttons to suit how far the player has been taught, keeps
 * seals, pouch and saved-game button current, and opens the other menus. OnCreated claims the
 * single instance and joins the events; OnStarted sets music, captions and clicks, then calls
 * Setup, which chooses between the full menu and the tutorial's reduced one. Later events refresh
 * single parts without building the menu again. What is shown is read from the player's records.
 */
#include "mainmenu/MainController.h"

#include "app/AndroidBackButtonController.h"
#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "app/UIUtility.h"
#include "platform/drawing/Canvas.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/objects/App.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/EconomyData.h"
#include "playerdata/NotificationEvents.h"
#include "playerdata/Player.h"
#include "playerdata/Teaching.h"
#include "reveals/ChestUnlockMenuController.h"
#include "reveals/MenuNotificationController.h"
#include "runsetup/SaveGameMenuController.h"
#include "services/GameServiceManager.h"
#include "table/cards/TextUtility.h"
#include "table/tavern/MenuButtonRollAnimController.h"
#include "table/tavern/VevozoAnimationController.h"
#include "widgets/TallScreenPlace.h"

DESCRIBE(MainController)

namespace {

void RemoveNews(MenuNotificationData::MenuNotificationType type) { Player().RemoveMenuNotification(type); }

}  // namespace

// ---------------------------------------------------------------- the scene

void MainController::OnCreated() {
  // A second controller leaves before it changes the menu anchor or joins an event, so the first
  // one stays in charge.
  if (Instance) return Destroy(object);
  Instance = this;
  UIUtility::menuAnchor = menuUIAnchor;
  AndroidBackButtonController::OnNothingOpen.Join(this, [this] {
    if (AndroidBackButtonController::IsInReach(playButton)) App::Quit();
  });
  OnUpdateVevozo.Join(this, [this] { UpdateVevozo(); });
  OnUpdateQuickload.Join(this, [this] { CheckForQuickLoad(); });
  // Other gains pass by here; only the daily quests have a button to bring in.
  RecordEvents::OnGained.Join(this, [this](Banner gain) {
    if (gain == Banner::dailyQuestUnlocked) DisplayDailyQuestsButton();
  });
  ChestUnlockMenuController::OnFirstCardArt.Join(this, [this] { DisplayCustomCardButton(); });
  NotificationEvents::OnMenuNotificationUpdated.Join(this, [this] { CheckMenuNotifications(); });
}

void MainController::OnDestroyed() {
  // A duplicate turned away by OnCreated is destroyed too, and must not clear the pointer to the
  // one still in use.
  if (Instance.Get() == this) Instance = nullptr;
}

void MainController::OnStarted() {
  for (const Ref<SceneObject>& side : {rightUIAnchor, leftUIAnchor})
    side->Add<TallScreenPlace>()->moved = {0, 200};
  bottomUIAnchor->Add<TallScreenPlace>()->moved = {0, 300};
  if (FMODAudioManager::Instance) {
    using enum FMODAudioManager::FMODMusicEvent;
    // Silences what was playing before, or the three loops below would sound on top of it.
    FMODAudioManager::Instance->StopAllMusicEvents();
    for (const auto music : {TorchLoop, BarAmbience, TitleTheme})
      FMODAudioManager::Instance->PlayMusicEvent(music);
  }
  // Puts an icon in front of a translated term: caption(15, "button.play") gives a sprite tag with
  // index 15, a space and then the text for that term.
  const auto caption = [](int icon, const char* term) {
    return "<sprite=\"card_icon_template\" index=" + std::to_string(icon) + " tint=1> " +
           Localization::Get(term);
  };
  playButtonText->SetText(caption(15, "button.play"));
  merchantButtonText->SetText(caption(46, "shopmenu.headline"));
  weeklyButtonText->SetText(caption(45, "challenge.headline"));
  JoinButtons();
  Setup();
  // Comes after Setup, so the menu is already laid out when the login begins.
  if (GameServiceManager::Instance) GameServiceManager::Instance->AutoLogin();
}

// Pairs what can be pressed with the method it calls. Some entries are a button's own object and
// others are signs or anchors, so the Button is looked up through GetBelow. A new entry must have
// one, as the result is used unchecked.
void MainController::JoinButtons() {
  const std::pair<Ref<SceneObject>, void (MainController::*)()> buttons[] = {
      {playButton->object, &MainController::Play},
      {merchantButton->object, &MainController::Shop},
      {weeklyButton->object, &MainController::Daily},
      {settingsButton->object, &MainController::SettingsMenu},
      {dailyQuestsButton, &MainController::DailyQuestMenu},
      {libraryButton, &MainController::Library},
      {achievementsButton, &MainController::AchievementsMenu},
      {highscoreButton, &MainController::HighscoreMenu},
      {heroMenuButton, &MainController::HeroMenu},
      {collectionButton, &MainController::Collection},
      {customCardButton, &MainController::CustomCardMenu},
      {savedGameButton, &MainController::LoadLastPlayedGame},
      {mapButton, &MainController::Map},
      {vevozoUIAnchor, &MainController::VevozoMenu}};
  // The method pointer is captured by value, because the table is gone by the time somebody
  // clicks.
  for (const auto& [sign, press] : buttons)
    sign->GetBelow<Button>()->onClick.Join(this, [this, press] { (this->*press)(); });
}

// ---------------------------------------------------------------- what has been taught

void MainController::Setup() {
  // With the tutorial done, all comes in animated; before that, ShowWhatWasTaught decides. OnBuilt
  // is raised at the end, so its listeners find the buttons already chosen, though their
  // animations may still be running.
  const Held<GeneralSaveData> save = Player().generalSaveData;
  CheckMenuNotifications();
  if (IsTutorialDone()) {
    Start(this, CoButtonAnimation());
    vevozoUIAnchor->SetActive(true);
    UpdateVevozo();
    CheckForQuickLoad();
  } else {
    ShowWhatWasTaught(*save->tutorialData);
  }
  if (!save->hasGivenPrivacyConsent) PrivacyMenu();  // last: what it locks it gives back only where it's seen
  OnBuilt.Raise();
}

// Hides first and then gives back what was earned, whatever state the scene began in. With the
// hero combat taught but not the collection, the right column holds the hero button alone. The
// play button isn't touched, so the player can always go on.
void MainController::ShowWhatWasTaught(const TutorialData& taught) {
  for (const Ref<SceneObject>& sign :
       {dailyQuestsButton, libraryButton, weeklyButton->object, achievementsButton, highscoreButton,
        customCardButton, vevozoUIAnchor, savedGameButton})
    sign->SetActive(false);
  merchantButton->object->SetActive(taught.merchantTutorialDone);
  collectionButton->SetActive(false);
  heroMenuButton->SetActive(false);
  List<Ref<SceneObject>> right;
  if (taught.heroCombatTutorialDone) right.Add(heroMenuButton);
  if (taught.collectionTutorialDone) right.Add(collectionButton);
  Start(this, CoColumnAnimation(right));
}

// ---------------------------------------------------------------- how the buttons come in

Co MainController::CoButtonAnimation() {
  // The two buttons that need an unlock are hidden first and come back only by being put in a
  // column. The daily quests go in at index 0 and so lead the left column; custom cards end the
  // right one. The three animations then run side by side, as none is awaited.
  const Unlocks& unlocks = *Player().unlocks;
  dailyQuestsButton->SetActive(false);
  customCardButton->SetActive(false);
  List<Ref<SceneObject>> left{libraryButton, achievementsButton, highscoreButton},
      right{heroMenuButton, collectionButton};
  if (unlocks.dailyQuestsUnlocked) left.Insert(0, dailyQuestsButton);
  if (unlocks.skinsUnlocked) right.Add(customCardButton);
  Start(this, CoMainButtonAnimation());
  Start(this, CoColumnAnimation(left));
  Start(this, CoColumnAnimation(right));
  co_await NextFrame();
}

Co MainController::CoMainButtonAnimation() {
  const List<Ref<Button>> buttons{playButton, weeklyButton, merchantButton};
  // All three are shrunk before the first one grows, or the later ones would stand at full size
  // while they wait. They start at 0, 0.2 and 0.4 seconds and take 0.3 each, so neighbours overlap
  // by 0.1.
  for (const Ref<Button>& button : buttons) {
    button->object->SetActive(true);
    button->SetInteractable(true);
    button->object->SetLocalScale(0);
  }
  for (const Ref<Button>& button : buttons) {
    TweenScale(button->object, 1, 0.3f)->SetEase(Ease::OutBack);
    co_await Seconds(0.2f);
  }
}

// The list is taken by value because the coroutine outlives its callers' lists, such as the
// temporary one in BringIn. Buttons follow each other by 0.1 seconds, and their rolls overlap
// since they aren't awaited. Each button needs a MenuButtonRollAnimController.
Co MainController::CoColumnAnimation(List<Ref<SceneObject>> buttons) {
  for (const Ref<SceneObject>& button : buttons) {
    button->SetActive(true);
    const Ref<MenuButtonRollAnimController> roll = button->Get<MenuButtonRollAnimController>();
    Start(roll, roll->CoShowButton());
    co_await Seconds(0.1f);
  }
}

void MainController::BringIn(const Ref<SceneObject>& sign) { Start(this, CoColumnAnimation({sign})); }
void MainController::DisplayDailyQuestsButton() {
  // An unlock during the tutorial shows nothing yet; CoButtonAnimation reads the unlock itself
  // when the full menu is built.
  if (IsTutorialDone()) BringIn(dailyQuestsButton);
}
void MainController::DisplayCustomCardButton() { BringIn(customCardButton); }

// ---------------------------------------------------------------- seals, Vevozo's gold, the kept run

void MainController::CheckMenuNotifications() {
  using enum MenuNotificationData::MenuNotificationType;
  // A seal shows when there is news of at least one of its types: a lone bonusItem is enough for
  // the collection's. A new notification type has to be added here to be seen on this menu.
  const std::pair<Ref<MenuNotificationController>, List<MenuNotificationData::MenuNotificationType>> seals[] =
      {{menuNotificationAchievement, {achievement}},
       {menuNotificationHero, {hero}},
       {menuNotificationCollection, {collection, bonusSpell, variantSpell, bonusItem}},
       {menuNotificationSkin, {skinSpell}},
       {menuNotificationDailyQuests, {dailyQuest}},
       {menuNotificationShop, {shop}}};
  const auto& news = Records().menuNotificationData;
  for (const auto& [seal, types] : seals) {
    // Before the tutorial is done the shop's seal stays off, but its news is kept and shows at a
    // later check.
    const bool isKept = seal == menuNotificationShop && !IsTutorialDone();
    seal->ToggleActive(false);  // those that stay begin to bounce anew, all together
    seal->ToggleActive(!isKept && news.Any([&](const Held<MenuNotificationData>& one) {
      return types.Contains(one->menuNotificationType);
    }));
  }
}

void MainController::UpdateVevozo() {
  // Ends the run before, so that two updates in quick succession don't work side by side.
  Stop(updateVevozoRoutine);
  updateVevozoRoutine = Start(this, CoUpdateVevozo());
}

Co MainController::CoUpdateVevozo() {
  const Held<EconomyData::PouchState> pouch = Player().unlocks->pouchState;
  // Reads as fill over capacity: 3 in a pouch for 10 gives "3/10". The text is set before the
  // reset is raised, so listeners find the new numbers.
  vevozoFillText->SetText(std::to_string(pouch->currentFill) + "/" +
                          std::to_string(EconomyData::GetPouchMax(pouch)));
  VevozoAnimationController::OnVevozoReset.Raise();
  co_await NextFrame();
}

namespace {
// Those that the player can go on with from here; a daily run waits in its own menu.
List<Held<GameMode>> RunsThatWereLeft() {
  // Builds a list of its own, so CheckForQuickLoad can walk through it while incompatible runs are
  // deleted from the save. The order of activeSaveGames is kept, and LoadLastPlayedGame relies on
  // it when it takes the last.
  return Player()
      .generalSaveData->activeSaveGames
      .Select([](const Held<ActiveSaveGame>& run) { return run->activeSaveGameMode; })
      .Where([](const Held<GameMode>& mode) { return mode->variant != GameMode::ModeVariant::daily; });
}
}  // namespace

void MainController::CheckForQuickLoad() {
  int usable = 0;  // all are looked at: those that this version can't go on with are deleted
  // Adds 1 for a run that can go on and 0 for one that can't: of three runs with one too old, 2
  // remain and the button shows.
  for (const Held<GameMode>& mode : RunsThatWereLeft()) usable += Player().IsSaveGameCompatible(mode);
  savedGameButton->SetActive(usable > 0 && IsTutorialDone());
}

void MainController::LoadLastPlayedGame() {
  const List<Held<GameMode>> runs = RunsThatWereLeft();
  // The list is read anew on the press and may have changed since the button was shown. Emptiness
  // is tested first, as Last needs an entry.
  if (runs.IsEmpty() || !Player().IsSaveGameCompatible(runs.Last())) return;
  Create<SaveGameMenuController>(SaveGameMenuPrefab)->Display(runs.Last(), true);
}

// ---------------------------------------------------------------- the buttons

void MainController::Play() {
  if (!IsTutorialDone() && !IsTutorial()) return Map();  // unless a tour leads here
  OpenMenu(ModeSelectionMenuPrefab);
}

void MainController::Collection() {
  // Only this one type is named; news of bonusSpell, variantSpell or bonusItem shares the seal and
  // can keep it lit.
  RemoveNews(MenuNotificationData::MenuNotificationType::collection);
  OpenMenu(CollectionMenuPrefab);
}

void MainController::HeroMenu() {
  RemoveNews(MenuNotificationData::MenuNotificationType::hero);
  OpenMenu(HeroMenuPrefab);
}

void MainController::SettingsMenu() {
  // The icon stays in its active look until ToggleSettingsButton is called with false.
  ToggleSettingsButton(true);
  OpenMenu(SettingsMenuPrefab);
}

void MainController::AchievementsMenu() {
  RemoveNews(MenuNotificationData::MenuNotificationType::achievement);
  OpenMenu(AchievementsMenuPrefab);
}

void MainController::CustomCardMenu() {
  RemoveNews(MenuNotificationData::MenuNotificationType::skinSpell);
  OpenMenu(CustomCardMenuPrefab);
}

void MainController::Shop() { OpenMenu(ShopMenuPrefab); }
void MainController::Library() { OpenMenu(LibraryMenuPrefab); }
void MainController::Daily() { OpenMenu(ChallengesMenuPrefab); }
void MainController::DailyQuestMenu() { OpenMenu(DailyQuestMenuPrefab); }
void MainController::HighscoreMenu() { OpenMenu(HighscoreMenuPrefab); }
void MainController::PrivacyMenu() { OpenMenu(PrivacyMenuPrefab); }
void MainController::Map() { LoadManager::Instance->LoadScene("MapScene", 350); }
// Opens nothing itself: what happens is up to those who have joined the event.
void MainController::VevozoMenu() { OnVevozoAsked.Raise(); }

void MainController::ToggleSettingsButton(bool isActive) {
  settingsButtonIcon->SetSprite(menuAtlas.Find(isActive ? "settingsButtonActive" : "settingsButtonInactive"));
}
