#pragma once
#include <string>

#include "gamedata/Names.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "playerdata/UnlockedSpellCardVariantData.h"
#include "table/tavern/DealerAnimationController.h"

// Changes a running game as a developer wishes: cards, bosses, chests and items come without luck, effects
// and dealers without playing for them. `RunCheatMenu` has a button for each.
class EditorDebugManager : public Component {
 public:
  using CardVariant = UnlockedSpellCardVariantData::CardVariant;
  using DealerAnimationType = DealerAnimationController::DealerAnimationType;
  static inline Ref<EditorDebugManager> Instance;

  // ---- these only log a line when there is no run
  void EndGame();  // won
  void AddCardToBackPack(SpellName spellName, CardVariant variant);
  void AddCardToFirstColumn();
  void AddBossToFirstColumn(BossType bossType);
  void AddItem();
  void AddItems();
  void AddStickerToLastCardInFirstLane();
  void AddCardsToDeck();
  void AddChestToDeck();
  void AddChestToBackpack();
  void OpenChestInBackPack();
  void Deal();
  void CoinAnimation();
  void ShakeScreen();
  void ShowNotification();

  // ---- these need one
  void DisplayFX(const std::string& fxString);
  void DisplayDealer(const std::string& dealerName);
  void PlayDealerAnimation(DealerAnimationType type);
  void ChangeTavernBg(int type);
  FIELDS(EditorDebugManager)

 protected:
  void OnCreated() override;
  void OnDestroyed() override;

 private:
  static bool EnsureGameIsRunning();
};
