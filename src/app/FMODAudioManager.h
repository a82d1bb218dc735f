#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/sound/Sound.h"

struct GameMode;

// All sound and music of the game, by the names of two enumerations; a name is that of an authored event in
// content/sounds. It also brings the player's volumes to the buses. Nothing sounds before its bank is read.
//
// A looping sound needs nobody to stop it: it ends with the object it was played for, or with the scene.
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

  // ---- sounds
  // `soundPosition`: the object it belongs to. Absent when nothing was started.
  Held<SoundInstance> PlaySoundEvent(FMODSoundEvent soundEvent, bool canPlaySameTwice,
                                     Ref<SceneObject> soundPosition = {});
  void PlaySoundEventFromString(const std::string& soundName);  // spare
  Co CoPlaySoundEventWithDelay(FMODSoundEvent soundEvent, bool canPlaySameTwice,
                               Ref<SceneObject> soundPosition, float delay);  // spare
  void StopSoundEvent(FMODSoundEvent soundEvent, Ref<SceneObject> soundTransform = {},
                      bool ignoreSoundTransform = true);
  void StopSoundInstance(const Held<SoundInstance>& instance);  // with the fade its author wanted
  void StopAllSoundEvents();                                    // spare
  void SetVolume(float volume, FMODVolumeType volumeType);

  // ---- music (FMODMusic.cpp)
  void PlayMusicEvent(FMODMusicEvent musicEvent);                         // nothing when it plays already
  void StopMusicEvent(FMODMusicEvent musicEvent, float fadeOutTime = 0);  // always the author's fade
  void StopAllMusicEvents();
  void PlayGamePlayMusic(const GameMode& mode);  // of a run, until all is stopped
  void PlayResultMusic(FMODMusicEvent tune);     // of a run that is over; the tavern is heard after it
  // A short piece over the other music, which steps back for it.
  void PlayTemporaryMusicEvent(FMODMusicEvent newMusicEvent, float fadeOutTime, float fadeInTime);
  // One track after the other; each goes on where it stopped, also after the game was closed. -1: with the
  // track that was the last one.
  void PlayTutorialMusicPlaylist(List<FMODMusicEvent> tracks, int startIndex);
  void StopTutorialPlaylist();
  void PlayTutorialMusicEvent(FMODMusicEvent musicEvent);                           // spare: one track alone
  void SetMusicParameter(FMODMusicEvent musicEvent, const std::string& parameter);  // spare
  float GetVolumeForMusicEvent(FMODMusicEvent musicEvent) const;                    // spare
  void ChangeVolumeForMusicEvent(FMODMusicEvent musicEvent, float volume);          // spare
  FIELDS(FMODAudioManager)

 protected:
  void OnStarted() override;

 private:
  struct FMODSoundInstance {
    FMODSoundEvent soundEvent;
    Held<SoundInstance> eventInstance;
    Ref<SceneObject> eventTransform;
  };
  struct FMODMusicInstance {
    FMODMusicEvent musicEvent;
    Held<SoundInstance> eventInstance;
  };
  Co CoCheckBankLoad();
  void BuildEventPathLookup();
  Co CoClearSounds();
  Co CoEndWithPlace(Held<SoundInstance> loop, Ref<SceneObject> place);
  List<FMODSoundInstance> FMODSoundInstances;

  int FindMusic(FMODMusicEvent musicEvent) const;
  Held<SoundInstance> AddMusic(FMODMusicEvent musicEvent, int positionInMilliseconds = 0);
  FMODMusicEvent ChooseGameTheme(const GameMode& mode);
  Co CoPlayGameThemes(FMODMusicEvent theme);
  Co CoPlayTemporaryMusicEvent(FMODMusicEvent cue, float fadeOutTime, float fadeInTime);
  Co CoFadeVolumeAll(List<Held<SoundInstance>> instances, float from, float to, float time);
  List<FMODMusicInstance> musicInstances;    // all that was started and not yet stopped
  List<FMODMusicEvent> availableGameThemes;  // to begin with: each is used once before any comes again
  Routine gameThemesRoutine, tempMusicRoutine;
  Held<SoundInstance> activeTempInstance;

  void PlayTutorialTrackInternal(FMODMusicEvent track);
  void KeepTutorialPosition();
  Co CoTutorialPlaylist();
  List<FMODMusicEvent> tutorialPlaylist;
  int tutorialPlaylistIndex = 0;
  Routine tutorialPlaylistRoutine;
  Held<SoundInstance> tutorialMusicInstance;
  FMODMusicEvent tutorialCurrentTrack{};
};

using SoundName = FMODAudioManager::FMODSoundEvent;
using MusicName = FMODAudioManager::FMODMusicEvent;

// Silent where there is no audio manager.
void PlaySound(SoundName soundEvent);  // may overlap itself
void PlayCue(MusicName cue);           // over the running music
