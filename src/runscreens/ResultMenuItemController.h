#pragma once
#include <string>

#include "board/HeroData.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"

class Text;
struct HighscoreData;

// A row of a list of scores: rank, score and name.
class ResultMenuItemController : public Component {
 public:
  Ref<Text> rankText, scoreText, heroNameRegularText;

  void Setup(bool isWin, Held<HighscoreData> highscore);  // the run that has just ended
  void Setup(int rank, Held<HighscoreData> highscore);
  void Setup(int rank, int score, const std::string& username);
  void SetupClassicDelve(int scoreRank, int decodedScore, const std::string& playerAlias);
  FIELDS(ResultMenuItemController)

 private:
  void Show(const std::string& rank, const std::string& score, const std::string& name);
};
