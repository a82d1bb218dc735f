/*
 * Shows one set of card art and switches it on or off. Setup fills the holders, counts the
 * unlocked pictures and, if there is at least one, calls ToggleCustomCardState, which a tap on the
 * button uses too. The switch is stored in the shared set data itself, not in the row.
 */
#include "collection/CustomCardMenuItemController.h"

#include "collection/CollectionButtons.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "widgets/Completion.h"

DESCRIBE(CustomCardHolderController)
DESCRIBE(CustomCardMenuItemController)

void CustomCardHolderController::Setup(const Held<CustomCardData>& art) {
  pack->SetActive(!art->isUnlocked);
  card->object->SetActive(art->isUnlocked);
  if (art->isUnlocked) card->Setup(New<CardData>(art->cardClass, 0, art->cardType), false);
}

void CustomCardMenuItemController::Setup(Held<CustomCardSetData> set) {
  customCardSetData = std::move(set);
  const List<Held<CustomCardData>>& pictures = customCardSetData->customCardData;
  // This has to come before anything below reads the flags, since the full mark, the name line,
  // the holders and the count all depend on them.
  if (customCardSetData->customCardSetName == CustomCardSetData::CustomCardSetName::customCardSet0) {
    customCardSetData->isCompleted = true;  // everybody has it
    for (const Held<CustomCardData>& art : pictures) art->isUnlocked = true;
  }
  full->SetActive(customCardSetData->isCompleted);
  const std::string name = NameOf(customCardSetData->customCardSetName);
  setNameText->SetText(Localization::Get(name + ".name") +
                       (customCardSetData->isCompleted
                            ? ""
                            : "<br><size=70%>" + Localization::Get("customcardmenu.animated") + "</size>"));
  creditsText->SetText(Localization::Get("customcardmenu.artby") + " " + Localization::Get(name + ".artist"));
  button->onClick.Join(this, [this] { SwitchCustomCardState(); });

  for (int i = 0; i < pictures.Count(); ++i) customCardHolders[i]->Setup(pictures[i]);
  const int owned = pictures.CountOf([](const Held<CustomCardData>& art) { return art->isUnlocked; });
  ShowCompletion(progressText, progressBar, owned, pictures.Count());
  // Passing the stored state changes nothing in the data but draws the switch and the overlays. It
  // must follow the loop over the holders, which gives the cards their data. With no picture owned
  // there is nothing to switch, so the button is blocked.
  if (owned > 0)
    ToggleCustomCardState(customCardSetData->isActive);
  else
    LetPress(button, false, 0.2f);
}

void CustomCardMenuItemController::SwitchCustomCardState() {
  ToggleCustomCardState(!customCardSetData->isActive);
}

void CustomCardMenuItemController::ToggleCustomCardState(bool isActive) {
  customCardSetData->isActive = isActive;
  ShowSwitch(buttonText, isActive);
  // A locked picture never gets card->Setup, so the test on cardData leaves its holder out.
  for (const Ref<CustomCardHolderController>& holder : customCardHolders)
    if (holder->card->cardData) holder->card->cardUI->ToggleCardOverlay(!isActive, 0.5f);
}
