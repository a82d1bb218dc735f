#pragma once
#include "app/Menu.h"
#include "platform/scenes/Template.h"
#include "playerdata/ChallengeData.h"

class ScrollView;
class Text;

// One challenge of today: its rule, how far the player has come, and whom he plays with what. The first look
// at it draws it up and saves it, and makes it the current one, which all that follows refers to.
class ChallengesDetailMenuController : public Menu {
 public:
  FIELDS(ChallengesDetailMenuController, Menu)
  using ChallengeType = ChallengeTypeData::ChallengeType;

  FIELD(Ref<ScrollView>, scrollUI);
  FIELD(Ref<Text>, headlineText);
  ChallengeType challengeType = ChallengeType::Weekly;
  List<Ref<SceneObject>> listItems;
  Template ChallengesOverviewItemPrefab{"ChallengesOverviewItem"},
      ChallengesProgressItemPrefab{"ChallengesProgressItem"}, ChallengesHeroItemPrefab{"ChallengesHeroItem"},
      ChallengesBossItemPrefab{"ChallengesBossItem"}, ChallengesGreedItemPrefab{"ChallengesGreedItem"},
      ChallengesMenuPrefab{"ChallengesMenu"};

  void Display(ChallengeType challengeType);  // again on an open one: with the challenge of that type
  void Setup();
  void Close() override;  // back to all that is on today

 private:
  Held<ChallengeData> TodaysChallenge() const;
  template <class Row>
  Ref<Row> AddRow(const Template& prefab);
};
