/*
 * Builds the album and keeps it current while packs are opened from it. Setup makes a row for each
 * pack under its headline, and UpdateProgressBar adds up over those rows, so Setup has to run
 * first. A row's tap comes back through OpenDetailMenu, and the detail view reports a won bonus
 * through UpdateOverviewItem, which redraws that row and the total.
 */
#include "collection/CollectionMenuController.h"

#include "collection/CollectionCardOverviewItemController.h"
#include "collection/CollectionDetailMenuController.h"
#include "collection/CollectionHeadlineItemController.h"
#include "collection/CollectionItemOverviewItemController.h"
#include "platform/drawing/Image.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/ScrollView.h"
#include "playerdata/Unlocks.h"
#include "table/run/RunAccess.h"
#include "widgets/Completion.h"

DESCRIBE(CollectionHeadlineItemController)
DESCRIBE(CollectionMenuController)

void CollectionMenuController::Display() {
  Setup();
  UpdateProgressBar();
  Open("CollectionMenu");
}

// ---------------------------------------------------------------- the packs

void CollectionMenuController::Setup() {
  // The row's type is taken from the list that receives it, so one lambda serves both kinds. The
  // decltype does not run First(), so the list may still be empty. Rows are added to those already
  // there, so a second Setup would double them.
  const auto add = [this](const auto& packs, auto& items, const Template& from) {
    for (const auto& pack : packs) {
      // A beta pack gets no row and thereby also stays out of the total, which is counted from the
      // rows.
      if (pack->isBeta) continue;
      using Item = std::remove_reference_t<decltype(*items.First())>;
      items.Add(Create<Item>(from, scrollUI->content));
      // The row needs this reference when it is tapped, as its Select calls OpenDetailMenu on it.
      items.Last()->collectionMenuController = this;
      items.Last()->Setup(pack);
    }
  };
  AddHeadline("collectionmenu.cardheadline", "Menu/collectionIcon");
  add(PlayerUnlocks().cardCollectionPacks, collectionCardOverviewItems, cardOverviewItem);
  AddHeadline("collectionmenu.itemheadline", "Collection/itemsIcon");
  add(PlayerUnlocks().itemCollectionPacks, collectionItemOverviewItems, itemOverviewItem);
}

void CollectionMenuController::AddHeadline(const char* term, const char* icon) {
  const auto headline = Create<CollectionHeadlineItemController>(headlineItem, scrollUI->content);
  headline->headlineNameText->SetText(Localization::Get(term));
  headline->icon->SetSprite(Sprite::Load(icon));
}

// Of all that the packs hold. The heroes' own things lie in none, nor does what nobody can win.
void CollectionMenuController::UpdateProgressBar() {
  // Bonuses count like the rest here. Two packs of five with 5 and 2 owned give 7 of 10, and the
  // ribbon is asked for only when both numbers are equal.
  int owned = 0, total = 0;
  const auto count = [&](const auto& names, const auto& unlocked) {
    total += names.Count();
    owned += names.CountOf([&](auto name) { return unlocked.Contains(name); });
  };
  for (const auto& item : collectionCardOverviewItems)
    count(item->cardCollectionPack->collectionPackCardNames, PlayerUnlocks().unlockedSpellCards);
  for (const auto& item : collectionItemOverviewItems)
    count(item->itemCollectionPack->collectionPackItemNames, PlayerUnlocks().unlockedItems);
  ShowCompletion(progressText, progressBar, owned, total);
  ShowRibbon(headlineText, owned == total);
}

void CollectionMenuController::UpdateOverviewItem(const Held<CardCollectionPackData>& pack) {
  for (const Ref<CollectionCardOverviewItemController>& item : collectionCardOverviewItems)
    if (item->cardCollectionPack == pack) item->Setup(pack);
  UpdateProgressBar();
}

// The detail view hands back the pack that it was opened with, which is how the row is found
// again.
void CollectionMenuController::UpdateOverviewItem(const Held<ItemCollectionPackData>& pack) {
  for (const Ref<CollectionItemOverviewItemController>& item : collectionItemOverviewItems)
    if (item->itemCollectionPack == pack) item->Setup(pack);
  UpdateProgressBar();
}

// ---------------------------------------------------------------- one pack

void CollectionMenuController::OpenDetailMenu(Held<CardCollectionPackData> pack) {
  CreateAfter<CollectionDetailMenuController>(this, detailMenu)->Display(std::move(pack), this);
}

void CollectionMenuController::OpenDetailMenu(Held<ItemCollectionPackData> pack) {
  CreateAfter<CollectionDetailMenuController>(this, detailMenu)->Display(std::move(pack), this);
}
