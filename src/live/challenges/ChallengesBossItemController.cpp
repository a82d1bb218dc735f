#include "live/challenges/ChallengesBossItemController.h"

#include <algorithm>

#include "board/Card.h"
#include "board/GameDataManager.h"
#include "platform/base/Log.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"

DESCRIBE(ChallengesBossItemController, headlineText, bossCards)

namespace {

// A boss wears the sticker that is named like it. The barkeeper's shapes share one.
Held<StickerData> StickerOf(CardData::CardBossType boss) {
  std::string name = NameOf(boss);
  if (name.find("barkeeper") != std::string::npos) name.pop_back();
  StickerData::StickerName sticker;
  if (ParseEnum(name, sticker)) return GameDataManager::Instance->GetStickerOfType(sticker);
  LogError("the boss " + name + " has no sticker");
  return {};
}

}  // namespace

void ChallengesBossItemController::Setup(Held<ChallengeData> challenge) {
  headlineText->SetText(Localization::Get("libraryheadline.boss"));
  const int count = std::min(bossCards.Count(), challenge->bossTypes.Count());
  for (int i = 0; i < count; ++i) {
    const Held<CardData> boss = New<CardData>(CardData::CardClass::monster, 0);
    boss->cardBossType = challenge->bossTypes[i];
    if (const Held<StickerData> sticker = StickerOf(boss->cardBossType)) boss->AddSticker(sticker);
    bossCards[i]->Setup(boss, false);
  }
}
