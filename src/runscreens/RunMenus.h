#pragma once
#include "board/CardData.h"
#include "platform/Component.h"
#include "platform/Fields.h"

// The in-run menus that a run waits for, in their first form: drafts take the first offer, results close by
// themselves. Each has its real name and operations; whoever opens one waits for `isDone`.

class CardDraftMenuController : public Component {
 public:
  bool isDone = false;
  List<Held<CardAbility>> draftedSpells;
  void Display();
  FIELDS(CardDraftMenuController)
};

class ItemDraftMenuController : public Component {
 public:
  bool isDone = false;
  void Display();
  FIELDS(ItemDraftMenuController)
};

class RoundResultMenuController : public Component {
 public:
  bool isDone = false;
  void Display();
  FIELDS(RoundResultMenuController)
};

class GazeMenuController : public Component {
 public:
  bool isDone = false;
  void Display(List<Held<CardData>> monsterCardData);
  FIELDS(GazeMenuController)
};

class SaveCurrencyMenuController : public Component {
 public:
  bool isDone = false;
  void Display();
  FIELDS(SaveCurrencyMenuController)
};
