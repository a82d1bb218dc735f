#pragma once
#include "tutorial/Hint.h"

class ChestUnlockMenuController;

// Hints in the menus: a bubble or a few, each closed by a tap. They leave everything else as it is.
// `TutorialManager` begins them when a menu tells that there is reason.

class CustomCardsState : public Hint {  // the first look at the cards' pictures
 public:
  CustomCardsState() : Hint("customcards") {}

 protected:
  Co CoStep() override;
};

class InterstitialsState : public Hint {  // from now on there are advertisements
 public:
  InterstitialsState() : Hint("interstitials") {}

 protected:
  Co CoStep() override;
};

class GoldMissingState : public Hint {  // a fee is more than Vevozo has
 public:
  GoldMissingState() : Hint("goldmissing") {}

 protected:
  Co CoStep() override;
  std::string StepText() const override;
};

// Those of one bubble, which has to stay for a second.
class ShortHint : public Hint {
 protected:
  ShortHint(std::string tutorialType, Place place) : Hint(std::move(tutorialType)), place(place) {}
  Co CoStep() override;

 private:
  const Place place;
};

class VevozoCapState : public ShortHint {  // how much he holds
 public:
  VevozoCapState() : ShortHint("vevozocap", Place::middle) {}

 protected:
  std::string StepText() const override;
};

class ReturnRewardState : public ShortHint {  // a gift, which waits until the hint has ended
 public:
  ReturnRewardState() : ShortHint("returnreward", Place::middle) {}

 protected:
  void OnExit() override;
};

class ChestOddsState : public ShortHint {  // of the chest that lies there, or else of a run's chests
 public:
  explicit ChestOddsState(Ref<ChestUnlockMenuController> chest);

 protected:
  std::string StepText() const override;

 private:
  const Ref<ChestUnlockMenuController> chest;
};
