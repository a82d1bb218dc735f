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
  FIELDS(ChallengesBareBoneDraftMenuController, Menu)
  FIELD(Ref<Button>, confirmButton);
  FIELD(Ref<Text>, confirmButtonText, chosenText);
  FIELD(Ref<Card>, heroCard);
  FIELD(List<Ref<Card>>, spellCards);
  FIELD(List<Ref<InventoryItem>>, Items);
  FIELD(List<Ref<ChallengesRemoveIconController>>, removeIconsCard, removeIconsItem);
  FIELD(List<Ref<Button>>, spellButtons, itemButtons);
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

 private:
  std::string Chosen() const;
  void Select(int index, int& selected, const Ref<ChallengesRemoveIconController>& cross,
              const Ref<SceneObject>& view);
};
