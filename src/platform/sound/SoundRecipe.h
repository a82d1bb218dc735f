#pragma once
#include <string>

#include "platform/base/Fields.h"

// How a sound is made, as content/sounds/*.xml writes it: a sound is some layers that are struck, plucked,
// blown or spoken at their times. SoundSynth.cpp turns them into samples.

// What all layers have. A pitch is a number of Hz or a note ("D5"); "900>300" slides. Several pitches are
// played one after the other.
struct SoundLayer : Record {
  FIELDS(SoundLayer)
  FIELD(float, at) = 0;          // seconds after the beginning
  FIELD(float, length) = 0.15f;  // seconds until nothing is left of it
  FIELD(float, attack) = 0;      // seconds until it is loudest
  FIELD(float, hold) = 0;        // seconds that it stays so
  FIELD(float, volume) = 1;      // beside the other layers
  FIELD(std::string, pitch);
  FIELD(int, times) = 1;       // how often, or once for each pitch
  FIELD(float, every) = 0.1f;  // seconds from one to the next
  FIELD(float, rise) = 1;      // each one is that much higher than the one before
  FIELD(float, swell) = 1;     // and that much louder
  FIELD(float, loose) = 0;     // 1: as uneven as a handful of nuts; 0: like clockwork
};

// Air, cloth, paper, sand: a band of noise around its pitch.
struct NoiseLayer : SoundLayer {
  FIELDS(NoiseLayer, SoundLayer)
  FIELD(float, width) = 1;   // octaves
  FIELD(float, grains) = 0;  // crackles a second; 0: smooth
};

// A body that is hit and rings in its own tones.
struct StrikeLayer : SoundLayer {
  FIELDS(StrikeLayer, SoundLayer)
  ENUM(Body, Wood, Plank, Skin, Leather, Brass, Coin, Bell, Glass, Blade, Bone)
  FIELD(Body, body) = Body::Wood;
  FIELD(float, hard) = 0.5f;  // 0: with a fist, 1: with a nail
};

// A string.
struct PluckLayer : SoundLayer {
  FIELDS(PluckLayer, SoundLayer)
  FIELD(float, bright) = 0.5f;
};

// A plain wave.
struct ToneLayer : SoundLayer {
  FIELDS(ToneLayer, SoundLayer)
  ENUM(Wave, Sine, Triangle, Saw, Square)
  FIELD(Wave, wave) = Wave::Sine;
  FIELD(float, wobble) = 0;       // how far the pitch swings, as a part of it
  FIELD(float, wobbleSpeed) = 6;  // swings a second
};

// A throat: laughs, grunts, croaks, mumbling.
struct VoiceLayer : SoundLayer {
  FIELDS(VoiceLayer, SoundLayer)
  FIELD(std::string, vowels) = "a";  // a e i o u m h: it goes through them
  FIELD(float, size) = 1;            // of the head: an imp's is 0.7, an ogre's 1.4
  FIELD(float, breath) = 0.1f;       // 1: whispered
  FIELD(float, rough) = 0.1f;        // 1: a growl
};

// Another sound as a part of this one.
struct UseLayer : Record {
  FIELDS(UseLayer)
  FIELD(std::string, sound);
  FIELD(float, at) = 0;
  FIELD(float, volume) = 1;
  FIELD(float, faster) = 1;  // faster is higher, too
};

struct SoundRecipe : Record {
  FIELDS(SoundRecipe)
  FIELD(std::string, name);
  FIELD(float, volume) = 1;       // all sounds are made equally loud first
  FIELD(float, vary) = 0.03f;     // how much its pitch differs from one time to the next
  FIELD(float, room) = 0.15f;     // how much of the room is heard
  FIELD(float, loop) = 0;         // seconds after which it begins again, until it is stopped; 0: once
  FIELD(bool, isMusic) = false;   // belongs to the music: "event:/Music/..."
  FIELD(float, fadeOut) = 0.05f;  // seconds, when it is stopped gently
  FIELD(List<Held<NoiseLayer>>, noise);
  FIELD(List<Held<StrikeLayer>>, strike);
  FIELD(List<Held<PluckLayer>>, pluck);
  FIELD(List<Held<ToneLayer>>, tone);
  FIELD(List<Held<VoiceLayer>>, voice);
  FIELD(List<Held<UseLayer>>, use);
};
