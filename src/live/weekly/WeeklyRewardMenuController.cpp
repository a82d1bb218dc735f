/*
 * Drops a card showing an amount of gold onto a shine and takes it away on a tap. Display sets the
 * scene and starts CoOpen, which allows the tap only once the card has grown; Open then starts
 * CoEnd, which clears the screen and destroys the object. GetSpellCardVariant stands apart from
 * this and changes the player's unlocks.
 */
#include "live/weekly/WeeklyRewardMenuController.h"

#include "app/FMODAudioManager.h"
#include "app/LoadManager.h"
#include "gamedata/ListExtensions.h"
#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/scenes/Pool.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "platform/touch/Button.h"
#include "playerdata/Player.h"
#include "table/cards/CardVevozoController.h"

DESCRIBE(WeeklyRewardMenuController)

void WeeklyRewardMenuController::Display() {
  HangUp("WeeklyRewardMenu", true);
  // Particles come from the pool of the running scene; in GameScene, or without a LoadManager, the
  // preset name stays.
  if (LoadManager::Instance && LoadManager::Instance->GetCurrentScene() != "GameScene") pool = "Main";
  Darken(0.6f);
  LetTap(false);
  tapButtonText->SetText(Localization::Get("chestunlockmenu.taptocollect"));
  Start(this, CoOpen());
}

Co WeeklyRewardMenuController::CoOpen() {
  DisplayShine();
  const Ref<SceneObject> card = cardVevozo->object;
  cardVevozo->valueText->SetText(std::to_string(extraCurrency));
  // Starts from nothing, so that the tween has something to grow from.
  card->SetLocalScale(0);
  TweenScale(card, scale, 0.2f)->SetEase(Ease::OutBack);
  TweenLocalY(card, -Chance::Range(30.0f, 50.0f), 0.4f)->SetEase(Ease::OutBounce);
  co_await Seconds(0.2f);
  CreateParticle(card->Position());
  // Set after 0.2 seconds, when the growing ends; the drop, at 0.4 seconds, is still bouncing.
  canEnd = true;
  LetTap(true);
}

void WeeklyRewardMenuController::CreateParticle(Vector3 position) {
  const Ref<SceneObject> particle = Pool::Named(pool).Take("UIChestOpenParticle", object);
  particle->SetLocalScale(1.5f);
  particle->SetPosition(position);
  particle->SetAsLastSibling();
}

void WeeklyRewardMenuController::Open() {
  // LetTap(false) below closes this gate again, so that a second tap doesn't start another CoEnd.
  if (!canEnd || !tapButton->IsInteractable()) return;
  LetTap(false);
  Start(this, CoEnd());
}

Co WeeklyRewardMenuController::CoEnd() {
  for (const Ref<Image>& image : {overlay, veil, shine}) TweenFade(image, 0, 0.3f);
  tapButtonText->object->SetActive(false);
  PlaySound(FMODAudioManager::FMODSoundEvent::CardEnterDeck);
  const Ref<SceneObject> card = cardVevozo->object;
  TweenLocalY(card, card->LocalPosition().y + Chance::Range(10.0f, 50.0f), 0.3f)->SetEase(Ease::OutSine);
  TweenLocalAngles(card, {0, 0, Chance::Range(-3.0f, 3.0f)}, 0.3f)->SetEase(Ease::OutSine);
  co_await Seconds(0.6f);
  TweenScale(card, 0, 0.5f)->SetEase(Ease::InSine);
  // The shrinking takes 0.5 seconds, so the card is gone before the object is destroyed.
  co_await Seconds(1);
  isDone = true;
  Destroy(object);
}

std::pair<CardAbility::CardName, UnlockedSpellCardVariantData::CardVariant>
WeeklyRewardMenuController::GetSpellCardVariant(const List<CardAbility::CardName>& unlockedSpellCards) {
  using Variant = UnlockedSpellCardVariantData::CardVariant;
  PersistentDataManager& player = Player();
  const auto open = unlockedSpellCards.Where(
      [&](CardAbility::CardName spell) { return player.unlocks->HasOpenVariant(spell); });
  // Here gold is only a filler: a caller has to look for none first, as nothing was unlocked.
  if (open.IsEmpty()) return {CardAbility::CardName::none, Variant::gold};
  const CardAbility::CardName spell = ListExtensions::GetRandom(open);
  const List<Variant> owned = player.GetUnlockedVariantsForCard(spell);
  // Draws only from looks not yet owned: if gold is owned, the choice falls among the others. This
  // relies on HasOpenVariant having left only spells with such a look.
  const Variant variant =
      ListExtensions::GetRandom(ValuesOf<Variant>().Where([&](Variant one) { return !owned.Contains(one); }));
  player.UnlockVariantForSpellCard(spell, variant);
  return {spell, variant};
}
