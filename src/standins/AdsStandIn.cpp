/*
 * Plays an advertisement as a row of notices, without showing anything. Replies and notices wait
 * at least a frame, so a caller has returned before it hears of them.
 */
#include "standins/AdsStandIn.h"

#include "platform/objects/Component.h"

namespace {

using Notice = AdsService::Notice;

Co CoShow(Held<AdsStandIn> ads, AdsService::Told told, Notice end, float seconds) {
  const auto tell = [&](Notice notice) {
    told.notice = notice;
    ads->onNotice.Raise(told);
  };
  co_await NextFrame();
  if (end == Notice::DisplayFailed) {
    tell(end);
    co_return;
  }
  tell(Notice::Displayed);
  if (seconds < 0) co_return;
  co_await Seconds(seconds);
  // The reward is told before Closed. For a kind that gives none, a nextEnd of Rewarded comes out
  // as Closed alone.
  if (end == Notice::Rewarded && told.kind == AdsService::Kind::Rewarded) tell(end);
  tell(Notice::Closed);
}

}  // namespace

void AdsStandIn::Start(const std::string&, const std::string&, Reply<std::string> done) {
  CallNextFrame([done] { done(""); });
}

void AdsStandIn::Load(Kind kind) {
  CallNextFrame([ads = Held<AdsStandIn>(this), kind] {
    Told told;
    told.kind = kind;
    told.notice = Notice::Loaded;
    ads->onNotice.Raise(told);
  });
}

void AdsStandIn::Show(Kind kind, const std::string& placement) {
  Told told;
  told.kind = kind;
  told.placement = placement;
  ::Start(LastingOwner(), CoShow(this, told, nextEnd, seconds));
}
