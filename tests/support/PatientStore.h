#pragma once
#include <gtest/gtest.h>

#include "platform/base/Files.h"
#include "platform/objects/Component.h"
#include "playerdata/Player.h"
#include "standins/StoreStandIn.h"

// It takes the money at once, and tells of it until the game has finished it: also an app that was started
// anew, and whoever wants to buy the same again. Now and then it doesn't hear that, as when the phone ends
// the app in that moment, or has no time for it.
struct PatientStore : StoreStandIn {
  List<Transaction> unfinished;
  int paid = 0;
  bool isDeaf = false, isBusy = false, isFarAway = false;
  void Start(const List<std::string>& ids, Reply<std::string, List<std::string>> done) override {
    if (isFarAway) return CallNextFrame([done] { done("no connection", {}); });
    StoreStandIn::Start(ids, done);
    isDeaf = false;
    if (!unfinished.IsEmpty()) ::Start(LastingOwner(), CoTell(this, 1));
  }
  void Buy(const std::string& id) override {
    if (nextEnd != State::Purchased) return StoreStandIn::Buy(id);
    if (!unfinished.Any([&](const Transaction& one) { return one.productId == id; })) {
      ++paid;
      unfinished.Add({id, State::Purchased, "", NewId()});
    }
    if (seconds >= 0) ::Start(LastingOwner(), CoTell(this, seconds));
  }
  void Finish(const std::string& id, Reply<std::string> done) override {
    EXPECT_TRUE(Files::IsOnDisk(Player().saveFileName));
    if (isDeaf) return;
    if (isBusy) return CallNextFrame([done] { done("busy"); });
    unfinished.RemoveAll([&](const Transaction& one) { return one.id == id; });
    StoreStandIn::Finish(id, done);
  }
  static Co CoTell(Held<PatientStore> store, float seconds) {
    co_await Seconds(seconds);
    const List<Transaction> told = store->unfinished;
    for (const Transaction& transaction : told) store->onTransaction.Raise(transaction);
  }
};
