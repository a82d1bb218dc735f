#pragma once
#include <functional>
#include <map>
#include <string>

#include "platform/base/List.h"

class Button;
class CurrencySelectionMenuController;
class Reveal;
class RunEndMenu;
class ShopOfferRow;

// Reckons what a player must own from what he sees: the prices on what he presses, what his chests show, the
// gold on his hero when a run ends. It calls nothing that books; of the game's records it reads only whether
// a thing has been handed over. A test tells it what the player does, and lets it compare as often as it can.
class Bookkeeper {
 public:
  explicit Bookkeeper(std::string& log) : log(log) {}     // gets a line for each entry
  void Begin();                                           // with what he owns now
  void Note(const Ref<Button>& pressed);                  // before he presses it: he may miss
  void EndRun(bool isWin);                                // just before the deck ends so
  void Restart();                                         // the app was killed, and is there again
  void AddGold(int amount);                               // from somebody else
  std::function<int()> countWonWeeks = [] { return 0; };  // seven days' games won, as the server knows
  // Enters what has come since, and looks whether the save has the same sum: what is wrong, or "".
  std::string Compare();
  int PaidWeeks() const { return weeks; }

 private:
  struct Page {
    int gold = 0, treasure = 0, chests = 0;  // those that wait to be opened
    bool operator==(const Page&) const = default;
    std::string Text() const;
  };
  struct Sale {
    std::string what;
    Page price, goods;
    std::function<bool()> hasCome;
    std::string day = {};  // of a daily game
  };
  static Page Owned();
  Page WithScore() const;  // when the run is won that ends just now
  static Sale SaleAt(const Ref<Button>& pressed);
  static void AddOffer(const Ref<ShopOfferRow>& row, Sale& sale);
  void Enter(const std::string& what, const Page& change);
  void NoteQuestion();
  void EnterPaidDays();
  void EnterChest();
  void EnterGifts();
  void EnterWonChallenges();
  void EnterEndOfRun();

  std::string& log;
  Page page;
  Sale sale;  // the one that he agreed to last: nothing else is sold meanwhile
  Ref<CurrencySelectionMenuController> question;  // how he wants to pay
  Sale questionedSale;                            // for this
  Held<Kept> press;                               // hears whether he hits
  Ref<Reveal> lastChest;                          // whose loot is entered
  int quests = 0, gifts = 0, weeks = 0;           // so many are entered
  std::map<std::string, List<Sale>> daySales;     // what he has agreed to for each day's game
  List<std::string> paidDays;                     // entered
  struct WonChallenge {
    int day = 0, type = 0, chests = 0;
  };
  List<WonChallenge> wonChallenges;  // whose chests he hasn't got yet
  // What a run has won is his at the latest when its result stands there. The phone's end before may take all
  // of it back.
  bool isWinOpen = false;
  int score = 0;  // as much of its gold as the pouch has room for
  Page beforeWin;
  Ref<RunEndMenu> lastResult;
};
