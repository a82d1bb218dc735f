/*
 * Fills the boss cards from the challenge's boss types, making new monster data for each and
 * adding the boss's sticker where one is found.
 */
#include "live/challenges/ChallengesBossItemController.h"

#include <algorithm>

#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "playerdata/GameDataManager.h"
#include "table/board/Card.h"

DESCRIBE(ChallengesBossItemController)

void ChallengesBossItemController::Setup(Held<ChallengeData> challenge) {
  headlineText->SetText(Localization::Get("libraryheadline.boss"));
  // The shorter list sets the limit: with five cards and three types, cards 3 and 4 are left
  // untouched.
  const int count = std::min(bossCards.Count(), challenge->bossTypes.Count());
  for (int i = 0; i < count; ++i) {
    const Held<CardData> boss = New<CardData>(CardData::CardClass::monster, 0);
    boss->cardBossType = challenge->bossTypes[i];
    if (const Held<StickerData> sticker = GameDataManager::Instance->GetStickerOfBoss(boss->cardBossType))
      boss->AddSticker(sticker);
    bossCards[i]->Setup(boss, false);
  }
}
