#pragma once
#include <string>

#include "platform/base/DateTime.h"
#include "platform/base/Event.h"
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Button;

// The base of every menu: it hangs itself below the scene's canvas, drops in from above, and slides out
// again. Whoever opens one creates its template and calls the menu's own `Display`; for one that needs
// nothing told, `OpenMenu` does both. Only the first answer counts: a menu that has begun to close, or has
// slid away for the next one, takes no taps.
//
//   void LanguageMenuController::Display() {
//     languageText->SetText(...);
//     Open("LanguageMenu");
//   }
class Menu : public Component {
 public:
  FIELDS(Menu)
  static inline Event<> OnOpening;          // by `OpenMenu`: it doesn't exist yet
  static inline Event<Ref<Menu>> OnOpened;  // it is full, and comes in

  FIELD(Ref<Button>, closeButton, areaCloseButton);  // each closes it; the back key presses the first
  bool isDone = false;                               // set by menus whose caller waits for an answer
  Ref<Menu> lastOpenedMenu;  // slides away for this one, and back when this one closes

  virtual void Display();
  virtual void Close();                               // a second call does nothing
  bool Answers() const { return isOpen && !isAway; }  // for what isn't a `Button`
  bool IsOfYesterday() const;                         // the day that it was opened on has ended

 protected:
  void Open(const std::string& name);
  // For one that doesn't slide: it also tells itself that it has opened.
  void OpenInPlace(const std::string& name);
  bool BeginToClose();        // false when it had begun before: then do nothing more
  void SlideOut();            // what `Close` does then: `isDone` follows, and the menu goes
  virtual void OnBack();      // nothing, where the player has to choose
  void CloseAtMidnight();     // a menu of the day
  virtual void OnDayEnded();  // closes it
  // Before it closes by itself: who watches an advertisement gets what he watches it for.
  Co CoWaitUntilLeftAlone();

 private:
  void SlideAway();
  void SlideBack();
  void LetAnswer(bool answers);
  Co CoCloseAtMidnight();
  const DateTime openedOn = DateTime::Now();
  bool isOpen = false, isAway = false;
};

void OpenMenu(const Template& menu);  // of whatever room

// One that follows another: CreateAfter<DifficultyMenuController>(this, DifficultyMenuPrefab)->Display(mode);
template <class M>
Ref<M> CreateAfter(const Ref<Menu>& last, const Template& menu) {
  const Ref<M> next = Create<M>(menu);
  next->lastOpenedMenu = last;
  return next;
}
