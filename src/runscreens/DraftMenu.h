#pragma once
#include "board/ListExtensions.h"
#include "platform/base/Fields.h"
#include "platform/scenes/Template.h"
#include "runscreens/RunMenu.h"

class Button;
class DraftTile;
class Text;

// What the drafts of spells and of items share: a row of offers, drawn with the run's own luck, and one other
// row for whoever likes none of them. Which offers there are and what a choice does is the draft's own.
class DraftMenu : public RunMenu {
 public:
  List<Ref<DraftTile>> draftItems;
  Ref<Text> rerollButtonText;
  Ref<Button> inventoryButton;
  Template InventoryMenuPrefab{"InventoryMenu"};
  int draftRerolls = 1;

  void Display();
  void CreateDraft();
  void UpdateDraftButton();
  Co CoCreateDraft();
  void Reroll();
  Co CoReroll();
  void DisplayInventory();  // what the hero has already
  void Close() override;

 protected:
  virtual std::string Name() const = 0;
  virtual int DrawRow() = 0;  // how many offers there are now: at most one for each tile
  virtual void ShowOffer(int index) = 0;
  virtual void SelectOffer(int index) = 0;

 private:
  void ChooseAlone();
  void LetTilesAnswer(bool answers);
  Ref<Button> RerollButton() const;
  Routine dealing;
};

// A row of different offers. What the last row showed comes again only when there is too little else.
template <class Offer, class NameOfOffer>
List<Held<Offer>> DrawOffers(const List<Held<Offer>>& pool, const List<Held<Offer>>& lastRow, int count,
                             SeededRandom& random, const NameOfOffer& name) {
  const auto wasShown = [&](const Held<Offer>& offer) {
    return lastRow.Any([&](const Held<Offer>& shown) { return name(shown) == name(offer); });
  };
  List<Held<Offer>> fresh = pool.Where([&](const Held<Offer>& offer) { return !wasShown(offer); });
  List<Held<Offer>> seen = pool.Where(wasShown), row;
  while (row.Count() < count && !(fresh.IsEmpty() && seen.IsEmpty())) {
    List<Held<Offer>>& from = fresh.IsEmpty() ? seen : fresh;
    row.Add(ListExtensions::GetRandomWithSeed(from, random));
    from.Remove(row.Last());
  }
  return row;
}
