#pragma once
#include "gamedata/ListExtensions.h"
#include "platform/base/Fields.h"
#include "platform/scenes/Template.h"
#include "table/screens/RunMenu.h"

class Button;
class DraftTile;
class Text;

// What the drafts of spells and of items share: a row of offers, drawn with the run's own luck, and one other
// row for whoever likes none of them. Which offers there are and what a choice does is the draft's own.
class DraftMenu : public RunMenu {
 public:
  FIELDS(DraftMenu)
  FIELD(List<Ref<DraftTile>>, draftItems);
  FIELD(Ref<Text>, rerollButtonText);
  FIELD(Ref<Button>, inventoryButton);
  Template InventoryMenuPrefab{"InventoryMenu"};
  int draftRerolls = 1;

  void Display() override;
  void CreateDraft(bool isReroll = false);
  void UpdateDraftButton();
  Co CoCreateDraft(bool isReroll);
  void Reroll();
  Co CoReroll();
  void DisplayInventory();  // what the hero has already
  void Close() override;

 protected:
  virtual std::string Name() const = 0;
  virtual int DrawRow(bool isReroll) = 0;  // how many offers there are now: at most one for each tile
  virtual void ShowOffer(int index) = 0;
  virtual void SelectOffer(int index) = 0;

 private:
  void ChooseAlone();
  void LetTilesAnswer(bool answers);
  Ref<Button> RerollButton() const;
  Routine dealing;
};

// The offers of one draft, in the order that chance gave them when it opened. Its rows come from the front,
// the other row for whoever likes none of them from the end: so everybody is offered the same afterwards.
// What was shown and not taken comes again only when there is too little else.
template <class Offer>
class OffersInLine {
 public:
  void Fill(List<Held<Offer>> all, SeededRandom& random) {
    fresh = std::move(all);
    ExtensionMethods::ShuffleWithSeed(fresh, random);
  }
  template <class Test>
  List<Held<Offer>> NextRow(const List<Held<Offer>>& lastRow, int count, bool isReroll, Test isTaken) {
    seen.AddAll(lastRow);
    fresh.RemoveAll(isTaken);
    seen.RemoveAll(isTaken);
    List<Held<Offer>> row;
    while (row.Count() < count && !(fresh.IsEmpty() && seen.IsEmpty()))
      row.Add(fresh.IsEmpty() ? seen.TakeFirst() : isReroll ? fresh.TakeLast() : fresh.TakeFirst());
    return row;
  }

 private:
  List<Held<Offer>> fresh, seen;
};
