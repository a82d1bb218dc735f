#pragma once
#include <functional>
#include <vector>

#include "platform/base/Ref.h"

class Card;

// How the table lies. The death warning tries a move out on the real cards, so that every rule can be asked
// about what would come; this puts all back, at the latest when it goes out of scope. It knows the numbers,
// places and cooldowns that decide: nothing else may be changed meanwhile, nothing shown, and nobody may
// wait.
class BoardMemory {
 public:
  BoardMemory();
  ~BoardMemory() { PutBack(); }
  BoardMemory(const BoardMemory&) = delete;
  BoardMemory& operator=(const BoardMemory&) = delete;
  void PutBack() const;

 private:
  template <class... T>
  void Keep(T&... fields) {
    (kept.push_back([&fields, before = fields] { fields = before; }), ...);
  }
  void KeepCard(const Ref<Card>& card);
  std::vector<std::function<void()>> kept;
};
