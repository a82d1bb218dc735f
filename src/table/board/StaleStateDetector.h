#pragma once
#include <optional>
#include <string>
#include <utility>

#include "platform/base/List.h"

struct ColumnCardData {
  std::string id;  // unique on the board
  bool isMonster = false;
  bool isHidden = false;
};

struct ColumnData {
  List<ColumnCardData> cards;  // index 0 is farthest from the top
  int blockedSlots = 0;
  int Capacity() const { return 4 - blockedSlots; }
  bool IsEmpty() const { return cards.IsEmpty(); }
  bool IsFull() const { return !IsEmpty() && cards.Count() >= Capacity(); }  // spare
  std::optional<ColumnCardData> TopCard() const {
    return IsEmpty() ? std::nullopt : std::optional(cards.Last());
  }
};

// Tells whether moves between lanes can still bring a hidden card or a monster to a top: the hint for a
// player who is stuck asks it. It works on copies and keeps nothing.
class StaleStateDetector {
 public:
  using CardSnapshot = ColumnCardData;  // spare
  using ColumnSnapshot = ColumnData;
  using Board = List<ColumnSnapshot>;

  static bool CanRevealHiddenCard(const List<ColumnData>& columns);
  static bool CanSurfaceMonsterToTop(const List<ColumnData>& columns);
  static Board ToSnapshots(const List<ColumnData>& columns);
  static Board CloneBoard(const Board& board);
  static std::pair<Board, bool> ApplyMove(const Board& board, int sourceCol, int destCol);
  static std::string BoardKey(const Board& board);  // spare
};
