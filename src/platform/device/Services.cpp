/*
 * Gives each service a form that has nothing to offer: questions get a no, an empty text or an
 * empty list, and calls that owe an answer or a notice get it in the next frame. Those all pass
 * through CallNextFrame, which starts a routine on LastingOwner, an object that survives scene
 * loads. So the caller has returned before it hears anything, and a change of scene doesn't
 * swallow the answer.
 */
#include "platform/device/Services.h"

#include "platform/objects/Component.h"

namespace {

const char* const unavailable = "unavailable";

// Answers and notices hold the service, which may be replaced before they are told.
template <class Service, class... A, class... B>
void TellNextFrame(Service* service, Event<A...> Service::*event, B... arguments) {
  // The arguments are taken by value, so a literal travels as a pointer, which stays valid, and
  // becomes a std::string only when the event is raised.
  CallNextFrame(
      [service = Held<Service>(service), event, arguments...] { ((*service).*event).Raise(arguments...); });
}

template <class... A, class... B>
void AnswerNextFrame(const Reply<A...>& reply, B... arguments) {
  // The reply is copied because the caller's may be gone by then. The copy still checks its owner
  // when called, so a component destroyed in between hears nothing.
  CallNextFrame([reply, arguments...] { reply(arguments...); });
}

struct Desk final : Component {};
// A Ref and no Held: when Loop::End destroys everything it turns false, and the next call of
// LastingOwner makes a new object.
Ref<Component> desk;

// The call must come by value: the coroutine keeps its own copy across the wait, where a reference
// would point to a parameter of CallNextFrame that no longer exists.
Co CoCall(std::function<void()> call) {
  co_await NextFrame();
  call();
}

}  // namespace

Held<AdsService> Services::ads = New<AdsService>();
Held<StoreService> Services::store = New<StoreService>();
Held<AnalyticsService> Services::analytics = New<AnalyticsService>();
Held<CloudStore> Services::cloud = New<CloudStore>();
Held<GameServices> Services::games = New<GameServices>();

Ref<Component> LastingOwner() {
  if (!desk) {
    const Ref<SceneObject> object = SceneObject::New("lasting owner");
    object->SurviveSceneLoads();
    desk = object->Add<Desk>();
  }
  return desk;
}

void CallNextFrame(std::function<void()> call) { Start(LastingOwner(), CoCall(std::move(call))); }

// ---------------------------------------------------------------- advertisements

void AdsService::Start(const std::string&, const std::string&, Reply<std::string> done) {
  AnswerNextFrame(done, unavailable);
}
void AdsService::Create(Kind, const std::string&) {}
void AdsService::Load(Kind kind) {
  // Whoever waits for the ad gets a failure to act on, since IsReady never turns true here.
  TellNextFrame(this, &AdsService::onNotice, Told{kind, Notice::LoadFailed, "", "", "", unavailable, ""});
}
bool AdsService::IsReady(Kind) { return false; }
bool AdsService::IsCapped(const std::string&) { return false; }
void AdsService::Show(Kind kind, const std::string& placement) {
  TellNextFrame(this, &AdsService::onNotice,
                Told{kind, Notice::DisplayFailed, "", placement, "", unavailable, ""});
}

// ---------------------------------------------------------------- purchases

bool StoreService::IsAvailable() { return false; }
void StoreService::Start(const List<std::string>& productIds, Reply<std::string, List<std::string>> done) {
  // Hands all the ids back as ones the store doesn't know.
  AnswerNextFrame(done, unavailable, productIds);
}
List<StoreService::Product> StoreService::Products() { return {}; }
void StoreService::Buy(const std::string& productId) {
  // The transaction carries no id, as no payment was made that Finish could end.
  TellNextFrame(this, &StoreService::onTransaction, Transaction{productId, State::Failed, unavailable});
}
void StoreService::Finish(const std::string&, Reply<std::string> done) { AnswerNextFrame(done, unavailable); }

// ---------------------------------------------------------------- analytics

void AnalyticsService::Start(Reply<std::string> done) { AnswerNextFrame(done, unavailable); }
void AnalyticsService::SetCollecting(bool) {}
void AnalyticsService::Send(const std::string&, const Parameters&) {}
void AnalyticsService::ReportError(const std::string&, bool) {}

// ---------------------------------------------------------------- cloud store

void CloudStore::Synchronise(Reply<bool> done) { AnswerNextFrame(done, false); }
std::string CloudStore::Get(const std::string&) { return ""; }
void CloudStore::Set(const std::string&, const std::string&) {}

// ---------------------------------------------------------------- game services

bool GameServices::IsAvailable() { return false; }
bool GameServices::IsSignedIn() { return false; }
void GameServices::SignIn() { TellNextFrame(this, &GameServices::onStatusChanged, unavailable); }
// Signing out succeeds, so the text is empty, where SignIn tells an error.
void GameServices::SignOut() { TellNextFrame(this, &GameServices::onStatusChanged, ""); }
std::string GameServices::PlayerId() { return ""; }
std::string GameServices::PlayerName() { return ""; }
void GameServices::LoadAchievements(Reply<std::string, List<std::string>> loaded) {
  AnswerNextFrame(loaded, unavailable, List<std::string>());
}
void GameServices::ReportAchievement(const std::string&, double, Reply<std::string> done) {
  AnswerNextFrame(done, unavailable);
}
void GameServices::ReportScore(const std::string&, int64_t, Reply<std::string> done) {
  AnswerNextFrame(done, unavailable);
}
void GameServices::LoadTopScores(const std::string&, int, Reply<std::string, List<Score>> loaded) {
  AnswerNextFrame(loaded, unavailable, List<Score>());
}
void GameServices::LoadPlayerScore(const std::string&, Reply<bool, Score> loaded) {
  // The false says that no score was found; the empty Score only fills the reply's second place.
  AnswerNextFrame(loaded, false, Score());
}
