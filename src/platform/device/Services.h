#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <utility>
#include <variant>

#include "platform/base/Event.h"
#include "platform/base/List.h"
#include "platform/base/Ref.h"
#include "platform/base/Reply.h"

class Component;

// The services that a phone's platform offers beside the screen. Each has a form here that answers
// "unavailable", so that every flow in the game still ends; a port puts its own in `Services`, and so does a
// test. Every answer and every notice comes on the main thread, in a later frame than the call that led to
// it. An error is a text, "" when there is none.

// Advertisements: one unit of each kind, loaded again after each show.
struct AdsService : Kept {
  enum class Kind { Interstitial, Rewarded };
  enum class Notice { Loaded, LoadFailed, Displayed, DisplayFailed, Closed, Clicked, Rewarded };
  struct Told {
    Kind kind;
    Notice notice;
    std::string unitId{}, placement{}, network{}, error{}, reward{};
    int amount = 0;      // of the reward
    double revenue = 0;  // in US dollars; 0 when unknown
  };
  Event<Told> onNotice;
  virtual void Start(const std::string& appKey, const std::string& userId, Reply<std::string> done);
  virtual void Create(Kind kind, const std::string& unitId);
  virtual void Load(Kind kind);
  virtual bool IsReady(Kind kind);
  virtual bool IsCapped(const std::string& placement);
  virtual void Show(Kind kind, const std::string& placement);  // "": none
};

// Purchases with money. Transactions may also come unasked: one that was waiting for a parent's leave ends
// days later. A payment is over only when the game has called `Finish` for it, which it does once the goods
// are on the disk: until then a port neither consumes nor acknowledges it, and tells of it again, with the
// same id, after each start. What the game can't give it never finishes, and the store pays the money back.
// A payment may be finished twice, when the app ended before it heard of the first time: that is no error.
struct StoreService : Kept {
  struct Product {
    std::string id, priceText, currency;  // "€1,99", "EUR"
    double price = 0;
  };
  enum class State { Purchasing, Deferred, Purchased, Cancelled, Failed };
  struct Transaction {
    std::string productId;
    State state;
    std::string error;
    std::string id{};  // of a payment: no other one ever has it
  };
  Event<Transaction> onTransaction;
  virtual bool IsAvailable();
  virtual void Start(const List<std::string>& productIds,
                     Reply<std::string, List<std::string>> done);  // error, those the store doesn't know
  virtual List<Product> Products();                                // none until it has started
  virtual void Buy(const std::string& productId);                  // ends as a transaction
  virtual void Finish(const std::string& transactionId, Reply<std::string> done);
};

// Named events with parameters, and reports of errors.
struct AnalyticsService : Kept {
  using Value = std::variant<std::string, int64_t, double>;
  using Parameters = List<std::pair<std::string, Value>>;
  virtual void Start(Reply<std::string> done);
  virtual void SetCollecting(bool isCollecting);
  virtual void Send(const std::string& event, const Parameters& parameters);
  virtual void ReportError(const std::string& text, bool isFatal);
};

// Texts by key that follow the player's account from phone to phone.
struct CloudStore : Kept {
  Event<> onAccountChanged;                // spare
  Event<List<std::string>> onDataChanged;  // spare: by another phone: the keys
  virtual void Synchronise(Reply<bool> done);
  virtual std::string Get(const std::string& key);
  virtual void Set(const std::string& key, const std::string& value);
};

// The player's account among players: achievements and leaderboards.
struct GameServices : Kept {
  struct Score {
    std::string playerId, playerName;
    int64_t value = 0;
    int rank = 0;
  };
  Event<std::string> onStatusChanged;  // signed in or out; or why it failed, with the error's number
  virtual bool IsAvailable();
  virtual bool IsSignedIn();
  virtual void SignIn();
  virtual void SignOut();
  virtual std::string PlayerId();
  virtual std::string PlayerName();
  virtual void LoadAchievements(Reply<std::string, List<std::string>> loaded);  // error, ids
  virtual void ReportAchievement(const std::string& id, double percent, Reply<std::string> done);
  virtual void ReportScore(const std::string& leaderboard, int64_t value, Reply<std::string> done);
  virtual void LoadTopScores(const std::string& leaderboard, int count,
                             Reply<std::string, List<Score>> loaded);  // of all players and all time
  virtual void LoadPlayerScore(const std::string& leaderboard, Reply<bool, Score> loaded);  // whether found
};

struct Services {
  static Held<AdsService> ads;
  static Held<StoreService> store;
  static Held<AnalyticsService> analytics;
  static Held<CloudStore> cloud;
  static Held<GameServices> games;
};

// Calls back in the next frame: what a service does with an answer it has at once.
void CallNextFrame(std::function<void()> call);

// Owns the routines that go on whatever becomes of the scene: `Start(LastingOwner(), CoX())`.
Ref<Component> LastingOwner();
