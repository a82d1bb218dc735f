#pragma once
#include <utility>

#include "app/Reveal.h"
#include "gamedata/CardAbility.h"
#include "playerdata/UnlockedSpellCardVariantData.h"

class CardVevozoController;

// Vevozo's card with the gold of a won week, on a shine, until a tap sends it away. It only shows: whoever
// opens it has granted the gold and says how much it is. At present a won week gives chests alone, and nobody
// opens it.
class WeeklyRewardMenuController : public Reveal {
 public:
  FIELDS(WeeklyRewardMenuController, Reveal)
  FIELD(Ref<CardVevozoController>, cardVevozo);
  std::string pool = "Game";
  int extraCurrency = 0;

  void Display();
  void Open() override;
  // Gives the player one of these spells in a look that he hasn't got; {none, gold} when there is none left.
  static std::pair<CardAbility::CardName, UnlockedSpellCardVariantData::CardVariant> GetSpellCardVariant(
      const List<CardAbility::CardName>& unlockedSpellCards);  // spare

 private:
  void CreateParticle(Vector3 position);
  Co CoOpen();
  Co CoEnd();
};
