#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"
#include "playerdata/ChallengeData.h"

class ScrollView;
class Text;

// What is on today: the week of seven games, and two challenges that bend the rules. The main menu opens it,
// and the menus that it leads to when they close.
class ChallengesMenuController : public Menu {
 public:
  FIELDS(ChallengesMenuController, Menu)
  using ChallengeType = ChallengeTypeData::ChallengeType;

  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Text>, headlineText);
  FIELD(Ref<SceneObject>, waitingUI);  // until it is known what day it is
  Template ChallengesMenuItemPrefab{"ChallengesMenuItem"}, WeeklyMenuPrefab{"WeeklyMenu"},
      ChallengesDetailMenuPrefab{"ChallengesDetailMenu"};

  void Display() override;
  void Setup();
  void Play(ChallengeType challengeType);
  static std::string GetFormatedDate(const DateTime& date);

 private:
  void ShowChallenges(const List<ChallengeTypeData>& today);
  void AddRow(ChallengeType challengeType);
};
