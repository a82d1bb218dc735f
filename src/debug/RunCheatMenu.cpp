/*
 * Turns the methods of EditorDebugManager into a list of buttons. Display gathers the choices and
 * opens them: plain cheats act at once, while those whose caption ends in an arrow bring up a
 * second list. Whatever is picked in the end goes through Cheat, which closes the menu and then
 * acts.
 */
#include "debug/RunCheatMenu.h"

#include "debug/EditorDebugManager.h"
#include "playerdata/GameDataManager.h"

DESCRIBE(RunCheatMenu)

CheatMenu::Choice RunCheatMenu::Cheat(std::string caption, std::function<void()> act) {
  return {std::move(caption), [this, act = std::move(act)] {
            Close();
            act();
          }};
}

// One choice for each value of the enum, with its name as the caption. Each takes its own copy of
// act, because the reference is good only during this call.
template <class E>
List<CheatMenu::Choice> RunCheatMenu::OneOf(const std::function<void(E)>& act) {
  return ValuesOf<E>().Select([&](E value) { return Cheat(NameOf(value), [act, value] { act(value); }); });
}

void RunCheatMenu::Display() {
  // A plain cheat needs just a line here: a caption and a method without arguments.
  static const struct {
    const char* caption;
    void (EditorDebugManager::*act)();
  } cheats[] = {
      {"Win", &EditorDebugManager::EndGame},
      {"Deal", &EditorDebugManager::Deal},
      {"Revenge on lane 1", &EditorDebugManager::AddCardToFirstColumn},
      {"Sticker on lane 1", &EditorDebugManager::AddStickerToLastCardInFirstLane},
      {"Broom", &EditorDebugManager::AddItem},
      {"Mask, looking glass", &EditorDebugManager::AddItems},
      {"10 potions in deck", &EditorDebugManager::AddCardsToDeck},
      {"Chest in deck", &EditorDebugManager::AddChestToDeck},
      {"Chest in backpack", &EditorDebugManager::AddChestToBackpack},
      {"Open that chest", &EditorDebugManager::OpenChestInBackPack},
      {"Coins", &EditorDebugManager::CoinAnimation},
      {"Shake", &EditorDebugManager::ShakeScreen},
      {"Banners", &EditorDebugManager::ShowNotification},
  };
  const Ref<EditorDebugManager> manager = EditorDebugManager::Instance;
  List<Choice> choices;
  // The second list is built only when its button is pressed, and picking the button doesn't close
  // the menu. The closure owns the function that builds the list, as offer itself is gone by then.
  const auto offer = [&](const char* caption, std::function<List<Choice>()> list) {
    choices.Add({caption, [this, list = std::move(list)] { Offer(list()); }});
  };
  offer("Spell in backpack >", [this, manager] {
    return GameDataManager::Instance->cardAbilityDataBase.Select([&](const Held<CardAbility>& spell) {
      // The name is copied, so the choice doesn't hold on to the spell.
      return Cheat(NameOf(spell->cardName), [manager, name = spell->cardName] {
        manager->AddCardToBackPack(name, EditorDebugManager::CardVariant::normal);
      });
    });
  });
  offer("Boss on lane 1 >", [this, manager] {
    List<Choice> bosses = OneOf<BossType>([manager](BossType boss) { manager->AddBossToFirstColumn(boss); });
    bosses.RemoveAt(0);  // none
    return bosses;
  });
  // The buttons appear in the order in which they are added: two lists, the plain cheats, then
  // four more lists.
  for (const auto& [caption, act] : cheats)
    choices.Add(Cheat(caption, [manager, act] { ((*manager).*act)(); }));
  // The caption is also the argument: rewording an entry changes which effect is asked for. The
  // same holds for the dealers below.
  offer("Effect >", [this, manager] {
    return List<std::string>{"ADD_STICKER_FX",   "BASH_FX",        "BLOCK_FX",  "BOLT_FX",
                             "CLAW_FX",          "COPY_CARD_FX",   "DAGGER_FX", "DEAL_DAMAGE_FX",
                             "DESTROY_CARD_FX",  "GAIN_HEALTH_FX", "PIKE_FX",   "REVEAL_CARD_FX",
                             "TRANSFORM_CARD_FX"}
        .Select([&](const std::string& fx) { return Cheat(fx, [manager, fx] { manager->DisplayFX(fx); }); });
  });
  offer("Dealer >", [this, manager] {
    return List<std::string>{"HoerniAnimationNew", "HoerniAnimationOld", "Skeleton", "Automaton", "Mogor",
                             "SoulEater",          "GoblinQueen"}
        .Select([&](const std::string& name) {
          return Cheat(name, [manager, name] { manager->DisplayDealer(name); });
        });
  });
  offer("Dealer's moves >", [this, manager] {
    return OneOf<EditorDebugManager::DealerAnimationType>(
        [manager](EditorDebugManager::DealerAnimationType type) { manager->PlayDealerAnimation(type); });
  });
  offer("Tavern >", [this, manager] {
    // The numbers go to ChangeTavernBg as they are, counted from 0; a new tavern needs its number
    // here.
    return List<int>{0, 1, 2, 3, 4, 5, 6}.Select([&](int tavern) {
      return Cheat("Tavern " + std::to_string(tavern),
                   [manager, tavern] { manager->ChangeTavernBg(tavern); });
    });
  });
  Open(choices);
}
