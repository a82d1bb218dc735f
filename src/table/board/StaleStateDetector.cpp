/*
 * Answers two questions about a board: can moves between lanes turn up a hidden card, and can they
 * bring a monster to the top of a lane? Each question settles the plain cases first and then has
 * `Search` try moves on copies, so the caller's columns stay as they are. `ApplyMove` is the
 * single place where a move and its uncovering are worked out.
 */
#include "table/board/StaleStateDetector.h"

#include <functional>
#include <unordered_set>

namespace {

using Board = StaleStateDetector::Board;

// Which moves are allowed and what they uncover depends on nothing but the two flags of each card, so boards
// that agree in them count as the same one. With the cards' own names one question could visit a hundred
// thousand boards.
std::string VisitKey(const Board& board) {
  std::string key;
  for (const ColumnData& column : board) {
    // The digit is 0 to 3: a hidden monster gives 3, an open card that is no monster 0. With the
    // first beneath the second, the column reads "30|".
    for (const ColumnCardData& card : column.cards) key += char('0' + card.isMonster + 2 * card.isHidden);
    key += '|';
  }
  return key;
}

bool HasMonsterOnTop(const Board& board) {
  return board.Any(
      [](const ColumnData& column) { return !column.IsEmpty() && column.cards.Last().isMonster; });
}

// Depth first over all arrangements that moves between lanes can reach.
bool Search(const Board& start, const std::function<bool(const Board&, bool wasRevealing)>& isSuccess) {
  // The start board itself is never put to `isSuccess`; a caller to whom it matters must check it
  // beforehand.
  List<Board> stack{start};
  std::unordered_set<std::string> visited{VisitKey(start)};
  while (!stack.IsEmpty()) {
    const Board board = stack.TakeLast();
    for (int source = 0; source < board.Count(); ++source) {
      if (board[source].IsEmpty()) continue;
      for (int target = 0; target < board.Count(); ++target) {
        const ColumnData& onto = board[target];
        if (target == source || onto.cards.Count() >= onto.Capacity()) continue;
        // A monster on top closes a column to other cards, yet may itself be moved away.
        if (!onto.IsEmpty() && onto.cards.Last().isMonster) continue;
        const auto [next, wasRevealing] = StaleStateDetector::ApplyMove(board, source, target);
        if (isSuccess(next, wasRevealing)) return true;
        // Moves can be undone, so without the set the search would go round in circles. A board is
        // marked when it is stacked, so it is expanded only once.
        if (visited.insert(VisitKey(next)).second) stack.Add(next);
      }
    }
  }
  return false;
}

}  // namespace

Board StaleStateDetector::ToSnapshots(const List<ColumnData>& columns) { return columns; }
Board StaleStateDetector::CloneBoard(const Board& board) { return board; }

// Expects a source column with at least one card and doesn't check the target's room: `Search`
// does both. If an open card leaves a hidden one beneath it, that one is turned up in the copy and
// the second result is true.
std::pair<Board, bool> StaleStateDetector::ApplyMove(const Board& board, int sourceCol, int destCol) {
  Board moved = CloneBoard(board);
  moved[destCol].cards.Add(moved[sourceCol].cards.TakeLast());
  List<ColumnCardData>& left = moved[sourceCol].cards;
  const bool isRevealing = !left.IsEmpty() && left.Last().isHidden;
  if (isRevealing) left.Last().isHidden = false;
  return {std::move(moved), isRevealing};
}

// Unlike `VisitKey` this tells cards apart by name: a hidden a under an open b gives "[?a,b,]".
std::string StaleStateDetector::BoardKey(const Board& board) {
  std::string key;
  for (const ColumnData& column : board) {
    key += '[';
    for (const ColumnCardData& card : column.cards) key += (card.isHidden ? "?" : "") + card.id + ",";
    key += ']';
  }
  return key;
}

bool StaleStateDetector::CanRevealHiddenCard(const List<ColumnData>& columns) {
  const auto isHidden = [](const ColumnCardData& card) { return card.isHidden; };
  // With nothing hidden no move can reveal anything, and the search would visit every reachable
  // board in vain.
  if (!columns.Any([&](const ColumnData& column) { return column.cards.Any(isHidden); })) return false;
  return Search(ToSnapshots(columns), [](const Board&, bool wasRevealing) { return wasRevealing; });
}

bool StaleStateDetector::CanSurfaceMonsterToTop(const List<ColumnData>& columns) {
  // Covers the start board, which `Search` doesn't test. A monster on top counts even when it is
  // hidden.
  if (HasMonsterOnTop(columns)) return true;
  const auto isMonster = [](const ColumnCardData& card) { return card.isMonster; };
  if (!columns.Any([&](const ColumnData& column) { return column.cards.Any(isMonster); })) return false;
  return Search(ToSnapshots(columns), [](const Board& board, bool) { return HasMonsterOnTop(board); });
}
