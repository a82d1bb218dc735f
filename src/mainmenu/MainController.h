#pragma once
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/drawing/Sprite.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"
#include "playerdata/RecordEvents.h"

class Button;
class Image;
class MenuNotificationController;
class Text;
struct TutorialData;

// The main menu: what each of its buttons opens, the seals that tell of news, Vevozo's gold, and the way back
// to a run that was left. It exists while "MainScene" is loaded, whose menus all hang below its anchor. As
// long as lessons are ahead it shows only what has been taught.
class MainController : public Component {
 public:
  FIELDS(MainController)
  static inline Ref<MainController> Instance;
  static inline Event<>& OnUpdateVevozo = RecordEvents::OnGoldChanged;
  static inline Event<>& OnUpdateQuickload = RecordEvents::OnKeptRunGone;
  static inline Event<> OnBuilt;        // at first, and after each tour
  static inline Event<> OnVevozoAsked;  // how much he holds

  Template ModeSelectionMenuPrefab{"ModeSelectionMenu"}, LibraryMenuPrefab{"LibraryMenu"},
      ChallengesMenuPrefab{"ChallengesMenu"}, CollectionMenuPrefab{"CollectionMenu"},
      ShopMenuPrefab{"ShopMenu"}, HeroMenuPrefab{"HeroMenu"}, DailyQuestMenuPrefab{"DailyQuestMenu"},
      PrivacyMenuPrefab{"PrivacyConsentMenu"}, SettingsMenuPrefab{"SettingsMenu"},
      AchievementsMenuPrefab{"AchievementMenu"}, HighscoreMenuPrefab{"HighscoreMenu"},
      CustomCardMenuPrefab{"CustomCardMenu"}, SaveGameMenuPrefab{"SaveGameMenu"};
  FIELD(Ref<SceneObject>, dailyQuestsButton, libraryButton, collectionButton, heroMenuButton,
        achievementsButton, highscoreButton, customCardButton, savedGameButton, mapButton);
  FIELD(Ref<Button>, playButton, merchantButton, weeklyButton, settingsButton);
  FIELD(Ref<SceneObject>, menuUIAnchor, rightUIAnchor, leftUIAnchor, bottomUIAnchor, vevozoUIAnchor);
  FIELD(Ref<Text>, playButtonText, merchantButtonText, weeklyButtonText, vevozoFillText);
  FIELD(Ref<MenuNotificationController>, menuNotificationAchievement, menuNotificationHero,
        menuNotificationCollection, menuNotificationSkin, menuNotificationDailyQuests, menuNotificationShop);
  FIELD(Ref<Image>, settingsButtonIcon);
  Atlas menuAtlas{"Menu"};
  Routine updateVevozoRoutine;

  // ---- its buttons
  void Play();
  void Collection();
  void Shop();
  void HeroMenu();
  void Library();
  void Daily();
  void DailyQuestMenu();
  void SettingsMenu();
  void AchievementsMenu();
  void HighscoreMenu();
  void CustomCardMenu();
  void Map();
  void VevozoMenu();
  void LoadLastPlayedGame();
  void PrivacyMenu();

  void Setup();  // anew when a tour has ended
  void CheckMenuNotifications();
  void CheckForQuickLoad();
  void ToggleSettingsButton(bool isActive);
  void DisplayDailyQuestsButton();  // he owns enough for them now
  void DisplayCustomCardButton();   // the first card art was won
  void BringIn(const Ref<SceneObject>& sign);

 protected:
  void OnCreated() override;
  void OnStarted() override;
  void OnDestroyed() override;

 private:
  void JoinButtons();
  void ShowWhatWasTaught(const TutorialData& taught);
  void UpdateVevozo();
  Co CoUpdateVevozo();
  Co CoButtonAnimation();
  Co CoMainButtonAnimation();
  Co CoColumnAnimation(List<Ref<SceneObject>> buttons);
};
