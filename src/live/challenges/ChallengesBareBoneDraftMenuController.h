#pragma once
#include <string>

#include "app/Menu.h"
#include "playerdata/ChallengeData.h"

class Button;
class Card;
class ChallengesRemoveIconController;
class InventoryItem;
class Text;

// Before each game with bare bones the player gives up a spell or an item of the challenge, for good. Whoever
// opens it waits for `isDone` and then looks whether he thought better of it.
class ChallengesBareBoneDraftMenuController : public Menu {
 public:
  Ref<Button> confirmButton;
  Ref<Text> confirmButtonText, chosenText;
  Ref<Card> heroCard;
  List<Ref<Card>> spellCards;
  List<Ref<InventoryItem>> Items;
  List<Ref<ChallengesRemoveIconController>> removeIconsCard, removeIconsItem;
  List<Ref<Button>> spellButtons, itemButtons;
  Held<ChallengeData> challengeData;
  int currentSelectedCard = -1, currentSelectedItem = -1;  // one of them at most
  bool selectionCanceled = false;

  void Display() override;
  void Setup();
  void SelectSpellCardWithIndex(int index);
  void SelectItemWithIndex(int index);
  void DisableAllSelections();
  void UpdateConfirmButton();
  void Confirm();
  void Close() override;
  FIELDS(ChallengesBareBoneDraftMenuController)

 private:
  std::string Chosen() const;
  void Select(int index, int& selected, const Ref<ChallengesRemoveIconController>& cross,
              const Ref<SceneObject>& view);
};
