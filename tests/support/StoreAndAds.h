#pragma once
#include "standins/AdsStandIn.h"
#include "standins/StoreStandIn.h"

// A phone with a store and advertisements. A test inherits it before its `RunFixture`: the managers that begin
// there listen to these two.
template <class Store = StoreStandIn>
struct StoreAndAds {
  Held<Store> store = New<Store>();
  Held<AdsStandIn> ads = New<AdsStandIn>();
  StoreAndAds() {
    Services::store = store;
    Services::ads = ads;
  }
};
