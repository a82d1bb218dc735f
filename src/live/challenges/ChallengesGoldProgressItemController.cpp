/*
 * Draws the two gold tracks of a challenge from one number, the games reached so far. Along the
 * tavern track each step shows the gold it asks for or a check mark once won; along the player's
 * track a single marker shows his gold at the latest game. Both masks get the same length, so the
 * tracks stay level.
 */
#include "live/challenges/ChallengesGoldProgressItemController.h"

#include <algorithm>

#include "live/challenges/ChallengeSteps.h"
#include "live/challenges/GreedGauntletPlayerProgressUIController.h"
#include "live/challenges/GreedGauntletTavernProgressUIController.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "table/cards/TextUtility.h"

DESCRIBE(GreedGauntletTavernProgressUIController)
DESCRIBE(GreedGauntletPlayerProgressUIController)
DESCRIBE(ChallengesGoldProgressItemController)

void ChallengesGoldProgressItemController::Setup(Held<ChallengeData> challenge) {
  const std::string icon = TextUtility::GetIconForText(TextUtility::TextIcon::gold);
  const int games = challenge->Games();
  headlineText->SetText(Localization::Get(NameOf(challenge->challengeType) + ".name") + " " +
                        Localization::Get("challenges.goldrequirement"));
  const int steps = std::min(tavernProgressItems.Count(), challenge->goldRequired.Count());
  for (int i = 0; i < steps; ++i) {
    const auto& tavern = *tavernProgressItems[i];
    // The progress entry is read only for a reached step, as the test before it stops the
    // evaluation otherwise. With three games, steps 0 to 2 are reached and step 3 is still ahead;
    // a reached step that is not completed keeps its gold text and gets no check mark.
    const bool isReached = i < games, isWon = isReached && challenge->challengeProgressData[i]->isCompleted;
    const Color color = isReached ? ChallengeSteps::reached : ChallengeSteps::ahead;
    tavern.tavernIcon->SetColor(color);
    tavern.goldText->SetColor(color);
    tavern.goldText->SetText(icon + std::to_string(challenge->goldRequired[i]));
    tavern.goldText->object->SetActive(!isWon);
    tavern.checkMarkIcon->object->SetActive(isWon);
  }
  for (int i = 0; i < playerProgressItems.Count(); ++i) {
    playerProgressItems[i]->goldText->SetText(icon + std::to_string(challenge->playerGold));
    // Games count from one and markers from zero: three games show marker 2 alone, and no games
    // show none.
    playerProgressItems[i]->object->SetActive(i + 1 == games);
  }
  for (const Ref<SceneObject>& mask : {progressMaskTavern, progressMaskPlayer})
    ChallengeSteps::SetLength(mask, games);
}
