#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/sound/Sound.h"

// All sound and music of the game, by the names of two enumerations; a name is that of an authored event. For
// now it plays sounds and keeps the music simple.
class FMODAudioManager : public Manager<FMODAudioManager> {
 public:
  ENUM(FMODSoundEvent, none, CampFire, WalkBy, ButtonClick, MenuOpen, MenuClose, PopupMenuOpen,
       PopupMenuClose, OfferOpen, TooltipOpen, PanelButton, LockedAbilitySlotTap, SliderMove,
       TutorialArrowAppear, TutorialHandMoves, TutorialPopupOpen, TutorialScrollOpen, TutorialLouseVoice,
       TutorialTextLoop, MenuCoinExplosion, SpellCardMenuSelect, EquipmentItemMenuSelect,
       CardStickerMenuSelect, BossCardMenuSelect, LeatherInventoryOpen, ClothRolls, ResultCoinAppears,
       ResultCoinKickedOut, MerchantCurtainClose, MerchantCurtainOpen, ToothBounce, NewUnlock, CardSelect,
       CardDeselect, CardDissapear, CardFlip, CardMoves, DeckShuffle, CardEnterDeck, EquipCardInHandSlot,
       EquipShieldCardInHandSlot, EquipSwordCardInHandSlot, EquipSpellCardInHandSlot, AttackSword, ShieldHit,
       PlayerGainsGold, PotionDrink, CoinBounce, CoinJump, CoinSack, Backpack, MonsterHit, MonsterAttack,
       PlayerHit, MonsterClaw, ShopBoxEats, ShopBoxSell, QuestCompleted, GameoverWarning, HeroHit,
       HeroDefeated, PlayerHealed, PlayerDie, GainTurn, DoorLocked, DadorLaugh, DadorSmug, DadorPolishMug,
       BeerServe, BeerRemove, CardPackTap, CardPackRip, CardPackOpen, ItemTap, ItemReveal, ChestTap,
       ChestOpen, TreasureOpened, holoSpell, polySpell, goldSpell, negativeSpell, foilSpell, SpellActivate,
       FroggoSpell, ImpSpell, DwarfSpell, RangerSpell, CaptainSpell, AsassinSpell, MagpieSpell, MonkSpell,
       FroggoBlock, ImpBlock, DwarfBlock, RangerBlock, CaptainBlock, AsassinBlock, MagpieBlock, MonkBlock,
       FroggoAttack, ImpAttack, DwarfAttack, RangerAttack, CaptainAttack, AsassinAttack, MagpieAttack,
       MonkAttack, FroggoSwordEquip, ImpSwordEquip, DwarfSwordEquip, RangerSwordEquip, CaptainSwordEquip,
       AsassinSwordEquip, MagpieSwordEquip, MonkSwordEquip, FroggoShieldEquip, ImpShieldEquip,
       DwarfShieldEquip, RangerShieldEquip, CaptainShieldEquip, AsassinShieldEquip, MagpieShieldEquip,
       MonkShieldEquip, AddStickerFx, CopyCardFx, CreateNewCardFx, DealDamageFx, DestroyCardFx, DrawCardFx,
       GainHealthFx, IncreaseCardValueFx, ReduceCardValueFx, ResetItemCooldownFx, RevealCardFx,
       ShuffleBackCardFx, SwapCardValueFx, TransformCardFx, RangerSpellFx, AsassinSpellFx, DwarfSpellFx,
       FroggoSpellFx, ImpSpellFx, CaptainSpellFx, CaptainPikeFx, MonkSpellFx, MagpieSpellFx,
       HoerniAnimationNewWon, HoerniAnimationNewLost, HoerniAnimationOldWon, HoerniAnimationOldLost,
       SkeletonWon, SkeletonLost, AutomatonWon, AutomatonLost, MogorWon, MogorLost, SoulEaterWon,
       SoulEaterLost, GoblinQueenWon, GoblinQueenLost, CrossBowFx)
  ENUM(FMODMusicEvent, TorchLoop, TitleTheme, BarAmbience, GameTheme2, GameTheme1, GameThemeDaily,
       GameThemeExpert, GameThemeAscension, GameThemeThistlewind, MainScreenDay, TraderMusic, GameCompleted,
       GameFailed, BossDefeated, TravelScreenDay, DeckCompleted, TutorialMusic1, TutorialMusic2, hoerniCue,
       rageCue, drybonesCue, ogorCue, batCue, slimeCue, souleaterCue, goblinqueenCue, bardeCue, barkeeperCue,
       ghoulCue, mimicCue, sturdydoorCue, KnightCue, FroggoCue, ImpCue, DwarfCue, RangerCue, CaptainCue,
       AsassinCue, MagpieCue, MonkCue)
  ENUM(FMODVolumeType, Master, Music, Sound)

  Held<SoundInstance> PlaySoundEvent(FMODSoundEvent soundEvent, bool canPlaySameTwice,
                                     Ref<SceneObject> soundPosition = {});
  void StopSoundEvent(FMODSoundEvent soundEvent, Ref<SceneObject> soundTransform = {},
                      bool ignoreSoundTransform = true);
  void PlayMusicEvent(FMODMusicEvent musicEvent);
  void StopAllMusicEvents();
  void PlayGamePlayMusic();
  void PlayTemporaryMusicEvent(FMODMusicEvent newMusicEvent, float fadeOutTime, float fadeInTime);
  FIELDS(FMODAudioManager)

 private:
  struct Playing {
    FMODSoundEvent soundEvent;
    Held<SoundInstance> instance;
  };
  Co CoPlayTemporaryMusicEvent(FMODMusicEvent cue, float fadeOutTime, float fadeInTime);
  Co CoFadeVolumeAll(List<Held<SoundInstance>> instances, float from, float to, float time);
  void ForgetEnded();

  struct Music {
    FMODMusicEvent musicEvent;
    Held<SoundInstance> instance;
  };
  List<Playing> sounds;
  List<Music> music;
  List<FMODMusicEvent> availableGameThemes;  // each is used once before any comes again
  Routine temporaryMusic;
  Held<SoundInstance> temporaryInstance;
};

// A sound that may overlap itself; silent where there is no audio manager.
void PlaySound(FMODAudioManager::FMODSoundEvent soundEvent);
