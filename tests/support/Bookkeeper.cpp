#include "support/Bookkeeper.h"

#include <algorithm>

#include "gamedata/DailyDate.h"
#include "live/DailyQuestMenuController.h"
#include "live/challenges/ChallengesOverviewItemController.h"
#include "live/challenges/ChallengesProgressItemController.h"
#include "live/weekly/WeeklyItemController.h"
#include "platform/device/Services.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/DailyQuestData.h"
#include "playerdata/PendingChestUnlockData.h"
#include "playerdata/Player.h"
#include "reveals/ChestUnlockMenuController.h"
#include "shop/ChestPackPurchaseItemController.h"
#include "shop/FreeOfferRow.h"
#include "shop/StarterPackPurchaseItemController.h"
#include "support/ScreenReader.h"
#include "table/board/BoardController.h"
#include "table/board/Card.h"
#include "table/cards/CardUI.h"
#include "table/cards/TextUtility.h"
#include "table/run/GameController.h"
#include "table/run/RunAccess.h"
#include "table/screens/CurrencySelectionMenuController.h"
#include "table/screens/RunEndMenu.h"
#include "table/screens/SaveCurrencyMenuController.h"

using Icon = TextUtility::TextIcon;

namespace {

// "30" of a text with that icon before it, also as "x 30"; 0 when there is none.
int AmountAt(Icon icon, const std::string& text) {
  const std::string mark = TextUtility::GetIconForText(icon);
  const size_t at = text.find(mark);
  if (at == std::string::npos) return 0;
  const std::string behind = text.substr(at + mark.size());
  return std::atoi(behind.c_str() + (behind.starts_with(" x ") ? 3 : 0));
}

std::string TextsBelow(const Ref<SceneObject>& object) {
  std::string all;
  for (const Ref<Text>& text : object->GetAllBelow<Text>()) all += text->GetText() + " ";
  return all;
}

int NumberOn(const Ref<Card>& card) { return std::atoi(card->cardUI->valueText->GetText().c_str()); }

int QuestsRerolled() {
  const auto& quests = Records().dailyQuests;
  return quests ? quests->CountOf([](const auto& quest) { return quest->questRerolled; }) : 0;
}

}  // namespace

std::string Bookkeeper::Page::Text() const {
  return std::to_string(gold) + " gold, " + std::to_string(treasure) + " treasure, " +
         std::to_string(chests) + " chests";
}

Bookkeeper::Page Bookkeeper::Owned() {
  return {Player().unlocks->pouchState->currentFill, Records().treasure,
          Records().pendingChestUnlockData.Count()};
}

Bookkeeper::Page Bookkeeper::WithScore() const {
  Page won = page;
  won.gold += score;
  return won;
}

void Bookkeeper::Begin() {
  page = Owned();
  quests = Records().dailyQuestsCompleted;
  gifts = Records().returnStep;
}

void Bookkeeper::Enter(const std::string& what, const Page& change) {
  if (change == Page()) return;
  page.gold += change.gold;
  page.treasure += change.treasure;
  page.chests += change.chests;
  log += "  " + what + ": " + change.Text() + "; now " + page.Text() + "\n";
}

void Bookkeeper::AddGold(int amount) { Enter("a friend", {.gold = amount}); }

// Chests may fall over the question, and hold offers of their own, before he answers it.
void Bookkeeper::NoteQuestion() {
  const auto open = FindComponent<CurrencySelectionMenuController>();
  if (!open || open == question) return;
  question = open;
  questionedSale = std::exchange(sale, {});  // he hasn't agreed yet
}

std::string Bookkeeper::Compare() {
  NoteQuestion();
  EnterChest();
  if (sale.hasCome && sale.hasCome()) {
    Enter(sale.what,
          {sale.goods.gold - sale.price.gold, sale.goods.treasure - sale.price.treasure, sale.goods.chests});
    sale = {};
  }
  EnterPaidDays();
  EnterWonChallenges();
  EnterGifts();
  EnterEndOfRun();
  const Page owned = Owned();
  if (owned.gold >= 0 && owned.treasure >= 0 && (owned == page || (isWinOpen && owned == WithScore())))
    return "";
  return "he must have " + page.Text() + ", and has " + owned.Text() +
         (sale.hasCome ? "; he waits for " + sale.what : "");
}

// ---------------------------------------------------------------- what he buys

void Bookkeeper::AddOffer(const Ref<ShopOfferRow>& row, Sale& sale) {
  const Ref<SceneObject> at = row->object;
  sale.hasCome = [sold = row->offer] { return sold->offerWasPurchased; };
  // A hero costs either; he is asked when he has both.
  if (sale.price.gold > 0 && sale.price.treasure > 0)
    (Owned().treasure >= sale.price.treasure ? sale.price.gold : sale.price.treasure) = 0;
  if (const auto free = at->Get<FreeOfferRow>())
    (free->card->cardClass == CardClass::treasure ? sale.goods.treasure : sale.goods.chests) =
        std::max(1, NumberOn(free->card));
  if (const auto pack = at->Get<StarterPackPurchaseItemController>())
    sale.goods.treasure = AmountAt(Icon::treasure, pack->valueText->GetText());
  if (const auto pack = at->Get<ChestPackPurchaseItemController>()) {  // can be bought again and again
    struct Payment : Kept {
      bool isMade = false;
    };
    const Held<Payment> payment = New<Payment>();
    Services::store->onTransaction.Join(payment.Get(), [made = payment.Get()](const auto& told) {
      made->isMade |= told.state == StoreService::State::Purchased;
    });
    sale.goods.chests = AmountAt(Icon::chest, pack->valueText->GetText());
    sale.hasCome = [payment] { return payment->isMade; };
  }
}

// What is sold there, for what its button says, and whether he has got it.
Bookkeeper::Sale Bookkeeper::SaleAt(const Ref<Button>& pressed) {
  const Ref<SceneObject> at = pressed->object;
  const std::string label = TextsBelow(at);
  Sale sale{WithoutTags(label), {}, {}, {}};
  // Where an advertisement pays as well, coins are taken only if he chooses them.
  const bool canWatch = label.find(TextUtility::GetIconForText(Icon::ads)) != std::string::npos;
  if (!canWatch)
    sale.price = {.gold = AmountAt(Icon::currency, label), .treasure = AmountAt(Icon::treasure, label)};

  if (const auto offer = at->GetInParents<ShopOfferRow>()) {
    AddOffer(offer, sale);
  } else if (at->GetInParents<DailyQuestMenuController>()) {
    sale.hasCome = [before = QuestsRerolled()] { return QuestsRerolled() > before; };
  } else if (const auto day = at->GetInParents<WeeklyItemController>()) {
    // Going on is free, but the server may still owe the answer that lets the first price be taken.
    if (canWatch || sale.price != Page()) sale.day = WriteDailyDate(day->dayOfWeek);
    sale.hasCome = [] { return false; };  // see `EnterPaidDays`
  } else if (const auto rule = at->GetInParents<ChallengesOverviewItemController>()) {
    // The new one is of today, the old one may be of another day.
    sale.hasCome = [old = rule->challengeData, before = Records().challenges] {
      return !Records().challenges.Contains(old) && Records().challenges.Any([&](const auto& challenge) {
        return challenge->challengeType == old->challengeType && !before.Contains(challenge);
      });
    };
  } else if (const auto games = at->GetInParents<ChallengesProgressItemController>()) {
    const Held<ChallengeData> challenge = games->challengeData;
    if (challenge->IsWon()) return {};
    if (challenge->startFeePayed) {
      sale.hasCome = [mode = games->GetGameMode()] { return Player().HasSaveGameForMode(mode); };
    } else {
      sale.hasCome = [challenge] { return challenge->startFeePayed; };
    }
  } else if (const auto chest = at->GetInParents<ChestUnlockMenuController>();
             chest && pressed == chest->boostConfirmButton) {
    sale.hasCome = [chest] { return chest && chest->chestIsBoosted; };
  } else if (const auto saved = at->GetInParents<SaveCurrencyMenuController>();
             saved && pressed == saved->confirmButton) {
    sale.goods.chests = 1;
    sale.hasCome = [] { return Game().hasSavedChest; };
  }
  return sale;
}

void Bookkeeper::Note(const Ref<Button>& pressed) {
  struct Press : Kept {};
  press = New<Press>();  // the one before hears no more
  const Sale next = SaleAt(pressed);
  const auto chooser = pressed->object->GetInParents<CurrencySelectionMenuController>();
  if (chooser && !chooser->IsAnswered())
    pressed->onClick.Join(press.Get(), [this, next] {
      sale = questionedSale;
      sale.price = next.price;
    });
  if (next.hasCome && !next.hasCome()) pressed->onClick.Join(press.Get(), [this, next] { sale = next; });
}

// The server may be slow, and he buys something else meanwhile, or asks once more and offers another coin:
// each day takes one of the prices that he has agreed to for it.
void Bookkeeper::EnterPaidDays() {
  if (!sale.day.empty()) daySales[sale.day].Add(std::exchange(sale, {}));
  for (const std::string& day : Records().paidDailyGames) {
    if (paidDays.Contains(day)) continue;
    Sale paid;
    Page change;
    for (const Sale& agreed : std::exchange(daySales[day], {})) {
      paid = agreed;
      change = {.gold = -std::min(agreed.price.gold, page.gold),  // he may have spent it meanwhile
                .treasure = -std::min(agreed.price.treasure, page.treasure)};
      if (page.gold + change.gold == Owned().gold && page.treasure + change.treasure == Owned().treasure)
        break;
    }
    Enter(paid.what, change);
  }
  paidDays = Records().paidDailyGames;
}

// ---------------------------------------------------------------- what he is given

void Bookkeeper::EnterChest() {
  const Ref<ChestUnlockMenuController> chest = FindComponent<ChestUnlockMenuController>();
  if (!chest || !chest->lootCard || chest == lastChest) return;
  lastChest = chest;
  Page loot{.chests = -1};
  if (chest->lootCard->cardClass == CardClass::currency) loot.gold = NumberOn(chest->lootCard);
  if (chest->lootCard->cardClass == CardClass::treasure) loot.treasure = NumberOn(chest->lootCard);
  Enter("opens a chest", loot);
}

// A quest and a return after some hours bring a chest each.
void Bookkeeper::EnterGifts() {
  Enter("quests", {.chests = Records().dailyQuestsCompleted - quests});
  Enter("has come back", {.chests = Records().returnStep - gifts});
  quests = Records().dailyQuestsCompleted;
  gifts = Records().returnStep;
  // Three chests, at once or when a later week's games are looked at: then also for several weeks.
  constexpr int chestsOfWeek = 3;
  const int come = Owned().chests - page.chests, won = come / chestsOfWeek;
  if (come > 0 && come % chestsOfWeek == 0 && weeks + won <= countWonWeeks()) {
    Enter("won a week", {.chests = come});
    weeks += won;
  }
}

// The chests come when he claims them, or after the challenge's day.
void Bookkeeper::EnterWonChallenges() {
  List<WonChallenge> waiting;
  for (const Held<ChallengeData>& challenge : Records().challenges)
    if (challenge->IsWon() && !challenge->challengeRewardClaimed)
      waiting.Add({challenge->dayOfYear, int(challenge->challengeType), 3 - challenge->Lost()});
  for (const WonChallenge& won : wonChallenges)
    if (!waiting.Any([&](const auto& other) { return other.day == won.day && other.type == won.type; }))
      Enter("won a challenge", {.chests = won.chests});
  wonChallenges = waiting;
}

// ---------------------------------------------------------------- runs

void Bookkeeper::EndRun(bool isWin) {
  beforeWin = page;
  isWinOpen = isWin;
  score = 0;
  if (!isWin) return;
  const std::string label = Board().heroCard->cardUI->goldText->GetText();
  const int room = std::atoi(label.substr(label.rfind('/') + 1).c_str()) - AmountAt(Icon::currency, label);
  score = std::clamp(AmountAt(Icon::gold, label), 0, std::max(0, room));
  if (Board().CarriedChest()) Enter("won a chest", {.chests = 1});
}

void Bookkeeper::EnterEndOfRun() {
  const Ref<RunEndMenu> result = FindComponent<RunEndMenu>();
  if (!result || result == lastResult) return;
  lastResult = result;
  if (isWinOpen) Enter("won a run", {.gold = score});
  isWinOpen = false;
}

void Bookkeeper::Restart() {
  sale = {};
  if (isWinOpen && Owned() == beforeWin) {
    page = beforeWin;
    log += "  the run isn't won yet; now " + page.Text() + "\n";
  } else if (isWinOpen && Owned().gold == WithScore().gold) {  // the start may have brought him chests
    Enter("won a run", {.gold = score});
  }
  isWinOpen = false;
}
