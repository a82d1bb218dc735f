#pragma once
#include <functional>
#include <memory>
#include <string>
#include <utility>

#include "platform/Event.h"
#include "platform/List.h"

// The services that a phone's platform offers beside the screen. Each has a form here that answers
// "unavailable", so that every flow in the game still ends; a port puts its own in `Services`. Every call
// back comes on the main thread, after the call that asked has returned.

struct AdsService {
  enum class Kind { Interstitial, Rewarded };
  enum class Outcome { Shown, Closed, Failed, Rewarded };
  virtual ~AdsService() = default;
  virtual void Start(std::function<void(bool ready)> done);
  virtual void Load(Kind kind);
  virtual bool IsReady(Kind kind);
  virtual void Show(Kind kind, const std::string& placement, std::function<void(Outcome)> told);
};

struct StoreService {
  enum class Outcome { Purchased, Failed, Cancelled, Unavailable };
  virtual ~StoreService() = default;
  virtual void Start(const List<std::string>& products, std::function<void(bool ready)> done);
  virtual std::string Price(const std::string& product);  // "" when unknown
  virtual void Buy(const std::string& product, std::function<void(Outcome)> done);
};

struct AnalyticsService {
  using Parameters = List<std::pair<std::string, std::string>>;
  virtual ~AnalyticsService() = default;
  virtual void Start(std::function<void(bool ready)> done);
  virtual void SetCollecting(bool collecting);
  virtual void Send(const std::string& event, const Parameters& parameters);
  virtual void ReportError(const std::string& text, bool isFatal);
};

struct CloudStore {
  virtual ~CloudStore() = default;
  virtual void Synchronise(std::function<void(bool done)> done);
  virtual std::string Get(const std::string& key);
  virtual void Set(const std::string& key, const std::string& value);
  Event<> onAccountChanged;
  Event<List<std::string>> onDataChanged;
};

struct GameServices {
  struct Score {
    std::string player;
    int64_t value;
    int rank;
  };
  virtual ~GameServices() = default;
  virtual void SignIn(std::function<void(bool signedIn)> done);
  virtual void SignOut();
  virtual bool IsSignedIn();
  virtual std::string PlayerName();
  virtual void ReportAchievement(const std::string& id, double percent);
  virtual void ReportScore(const std::string& leaderboard, int64_t value,
                           std::function<void(bool done)> done);
  virtual void LoadTopScores(const std::string& leaderboard, int count,
                             std::function<void(bool done, List<Score> scores)> loaded);
};

struct Services {
  static std::unique_ptr<AdsService> ads;
  static std::unique_ptr<StoreService> store;
  static std::unique_ptr<AnalyticsService> analytics;
  static std::unique_ptr<CloudStore> cloud;
  static std::unique_ptr<GameServices> games;
};

// Calls back in the next frame: what a service does with an answer it has at once.
void CallNextFrame(std::function<void()> call);
