#pragma once
#include <string>

#include "platform/base/Fields.h"

// How a sound is made, as content/sounds/*.xml writes it: a sound is some layers that are struck, plucked,
// blown or spoken at their times. SoundSynth.cpp turns them into samples.

// What all layers have. A pitch is a number of Hz or a note ("D5"); "900>300" slides. Several pitches are
// played one after the other.
struct SoundLayer : Record {
  float at = 0;          // seconds after the beginning
  float length = 0.15f;  // seconds until nothing is left of it
  float attack = 0;      // seconds until it is loudest
  float hold = 0;        // seconds that it stays so
  float volume = 1;      // beside the other layers
  std::string pitch;
  int times = 1;       // how often, or once for each pitch
  float every = 0.1f;  // seconds from one to the next
  float rise = 1;      // each one is that much higher than the one before
  float swell = 1;     // and that much louder
  float loose = 0;     // 1: as uneven as a handful of nuts; 0: like clockwork
  FIELDS(SoundLayer)
};

// Air, cloth, paper, sand: a band of noise around its pitch.
struct NoiseLayer : SoundLayer {
  float width = 1;   // octaves
  float grains = 0;  // crackles a second; 0: smooth
  FIELDS(NoiseLayer)
};

// A body that is hit and rings in its own tones.
struct StrikeLayer : SoundLayer {
  ENUM(Body, Wood, Plank, Skin, Leather, Brass, Coin, Bell, Glass, Blade, Bone)
  Body body = Body::Wood;
  float hard = 0.5f;  // 0: with a fist, 1: with a nail
  FIELDS(StrikeLayer)
};

// A string.
struct PluckLayer : SoundLayer {
  float bright = 0.5f;
  FIELDS(PluckLayer)
};

// A plain wave.
struct ToneLayer : SoundLayer {
  ENUM(Wave, Sine, Triangle, Saw, Square)
  Wave wave = Wave::Sine;
  float wobble = 0;       // how far the pitch swings, as a part of it
  float wobbleSpeed = 6;  // swings a second
  FIELDS(ToneLayer)
};

// A throat: laughs, grunts, croaks, mumbling.
struct VoiceLayer : SoundLayer {
  std::string vowels = "a";  // a e i o u m h: it goes through them
  float size = 1;            // of the head: an imp's is 0.7, an ogre's 1.4
  float breath = 0.1f;       // 1: whispered
  float rough = 0.1f;        // 1: a growl
  FIELDS(VoiceLayer)
};

// Another sound as a part of this one.
struct UseLayer : Record {
  std::string sound;
  float at = 0, volume = 1, faster = 1;  // faster is higher, too
  FIELDS(UseLayer)
};

struct SoundRecipe : Record {
  std::string name;
  float volume = 1;       // all sounds are made equally loud first
  float vary = 0.03f;     // how much its pitch differs from one time to the next
  float room = 0.15f;     // how much of the room is heard
  float loop = 0;         // seconds after which it begins again, until it is stopped; 0: once
  bool isMusic = false;   // belongs to the music: "event:/Music/..."
  float fadeOut = 0.05f;  // seconds, when it is stopped gently
  List<Held<NoiseLayer>> noise;
  List<Held<StrikeLayer>> strike;
  List<Held<PluckLayer>> pluck;
  List<Held<ToneLayer>> tone;
  List<Held<VoiceLayer>> voice;
  List<Held<UseLayer>> use;
  FIELDS(SoundRecipe)
};
