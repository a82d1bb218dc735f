/*
 * Runs a draft from the first row of offers to the choice. With a player, Display opens the window
 * and CreateDraft starts a coroutine that deals the tiles one by one and lets them answer at the
 * end. Without one, ChooseAlone draws and picks by itself and no window opens. Derived drafts
 * supply the rows and the effect of a choice.
 */
#include "table/screens/DraftMenu.h"

#include "app/ButtonBlocker.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "platform/touch/Input.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/DraftTile.h"
#include "table/screens/InventoryMenuController.h"

DESCRIBE(DraftMenu)

void DraftMenu::Display() {
  if (!HasPlayer()) return ChooseAlone();
  RerollButton()->onClick.Join(this, [this] { Reroll(); });
  inventoryButton->onClick.Join(this, [this] { DisplayInventory(); });
  Open(Name());
  CreateDraft();
}

void DraftMenu::ChooseAlone() {
  constexpr int mostPicks = 5;
  // Ends at the first of three things: the draft is done, a row comes up empty, or five picks are
  // made. The last two leave isDone unset, so Settle is called below.
  for (int pick = 0; pick < mostPicks && !isDone; ++pick) {
    const int offers = DrawRow(false);
    if (offers == 0) break;
    SelectOffer(Game().generalSeededRandom.Next(0, offers));
  }
  if (!isDone) Settle();
}

void DraftMenu::CreateDraft(bool isReroll) {
  if (!HasPlayer()) return;  // who chooses alone draws the next row himself
  LetTilesAnswer(false);
  // A row still being dealt is stopped, or else its coroutine would go on showing offers and
  // switch the tiles on too early for the new row.
  Stop(dealing);
  dealing = Start(this, CoCreateDraft(isReroll));
}

Co DraftMenu::CoCreateDraft(bool isReroll) {
  UpdateDraftButton();
  const int offers = DrawRow(isReroll);
  if (offers == 0) Close();
  for (int i = 0; i < draftItems.Count() && offers > 0; ++i) {
    // With two offers for three tiles, the third tile is hidden.
    if (i < offers)
      ShowOffer(i);
    else
      draftItems[i]->ShowNothing();
    co_await Seconds(0.1f);
  }
  // Nobody takes what he hasn't seen: not even who goes on tapping where the last menu was.
  co_await Seconds(0.7f);
  co_await Until([] { return Input::SinceLastPress() > 0.3; });
  LetTilesAnswer(true);
}

void DraftMenu::LetTilesAnswer(bool answers) {
  for (const Ref<DraftTile>& tile : draftItems) tile->Button->SetInteractable(answers);
}

void DraftMenu::DisplayInventory() { Create<InventoryMenuController>(InventoryMenuPrefab)->Display(true); }

void DraftMenu::Close() {
  if (!HasPlayer()) return Settle();
  Menu::Close();
}

// ---------------------------------------------------------------- another row

Ref<Button> DraftMenu::RerollButton() const { return rerollButtonText->object->GetInParents<Button>(); }

void DraftMenu::UpdateDraftButton() {
  const bool hasReroll = draftRerolls > 0;
  rerollButtonText->SetText(Replace(Localization::Get("button.reroll"), "#", std::to_string(draftRerolls)));
  rerollButtonText->SetAlpha(hasReroll ? 1 : 0.3f);
  const Ref<ButtonBlocker> blocker = RerollButton()->Get<ButtonBlocker>();
  if (hasReroll)
    blocker->EnableButton();
  else
    blocker->DisableButton();
}

void DraftMenu::Reroll() { Start(this, CoReroll()); }

Co DraftMenu::CoReroll() {
  if (draftRerolls > 0) {
    // Counted down before the new row starts, so the button shows the smaller number from then on.
    --draftRerolls;
    CreateDraft(true);
    UpdateDraftButton();
  }
  co_await NextFrame();
}
