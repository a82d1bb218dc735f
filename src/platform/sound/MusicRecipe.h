#pragma once
#include <string>

#include "platform/base/Fields.h"

// Music as content/sounds writes it: a bar's chords, tunes, and who plays them. Score.cpp reads the
// notes, Musicians.cpp plays them.
//
// Notes are written as folk musicians do: C D E F G A B c d e f g a b, an octave higher c' and lower C,
// with ^ sharp, _ flat and = natural; z is a rest, [CEG] a chord, `-` ties to the next. A number makes a note
// that many times as long as an eighth, A/2 or A/ half as long. | ends a bar: the lengths are checked.
// {hearth} puts in a tune by its name.
//
// Chords are names: Dm, G7, Bb, Csus; | ends a bar, several in a bar share it evenly.
struct MusicPart : Record {
  FIELDS(MusicPart)
  ENUM(Instrument, Piano = 0, Harpsichord = 6, Celesta = 8, Glockenspiel = 9, MusicBox = 10, Marimba = 12,
       Xylophone = 13, Bells = 14, Dulcimer = 15, Organ = 19, Harmonium = 20, Accordion = 21, Harmonica = 22,
       Lute = 24, Guitar = 25, Bass = 32, Violin = 40, Viola = 41, Cello = 42, DoubleBass = 43, Tremolo = 44,
       Pizzicato = 45, Harp = 46, Timpani = 47, Strings = 48, Choir = 52, Trumpet = 56, Trombone = 57,
       Tuba = 58, Horn = 60, BrassBand = 61, Oboe = 68, EnglishHorn = 69, Bassoon = 70, Clarinet = 71,
       Piccolo = 72, Flute = 73, Recorder = 74, PanFlute = 75, Ocarina = 79, Sitar = 104, Banjo = 105,
       Kalimba = 108, Bagpipe = 109, Fiddle = 110)
  FIELD(Instrument, instrument) = Instrument::Lute;
  // Either notes, or a pattern that goes through each bar's chords in even steps: 1 is the chord's lowest
  // note from `lowest` on, 2 the next one, ...; r is its root, f its fifth, x the first three, X the first
  // four, louder; `.` holds, `-` is silence.
  FIELD(std::string, notes);
  FIELD(std::string, pattern);
  FIELD(std::string, lowest) = "G3";
  FIELD(int, octave) = 0;    // all notes that much higher
  FIELD(std::string, bars);  // "5-8 13": it plays only there; otherwise everywhere
  FIELD(float, volume) = 0.7f;
  FIELD(float, pan) = 0;       // -1 left, 1 right
  FIELD(List<int>, scenes);    // where it plays: 0 in menus, 1 in a run, 2 by the scores; none: everywhere
  FIELD(float, detached) = 0;  // 1: each note only half as long
};

struct MusicDrum : Record {
  FIELDS(MusicDrum)
  ENUM(Sound, BassDrum = 36, Stick = 37, Snare = 38, Clap = 39, FloorTom = 41, Hat = 42, LowTom = 45,
       Tom = 47, HighTom = 50, Crash = 49, Tambourine = 54, Bongo = 60, LowBongo = 61, Conga = 63,
       LowConga = 64, Cabasa = 69, Maracas = 70, Claves = 75, Woodblock = 76, LowWoodblock = 77,
       Triangle = 81, Shaker = 82, Castanets = 85, Surdo = 87)
  FIELD(Sound, sound) = Sound::Tambourine;
  FIELD(std::string, pattern);  // over a bar: x, X louder, o softer, `.` nothing
  FIELD(std::string, bars);
  FIELD(float, volume) = 0.6f;
};

// Notes and chords that pieces can share.
struct MusicTune : Record {
  FIELDS(MusicTune)
  FIELD(std::string, name);
  FIELD(std::string, notes);
  FIELD(std::string, chords);
};

struct MusicRecipe : Record {
  FIELDS(MusicRecipe)
  FIELD(std::string, name);
  FIELD(std::string, key) = "C";  // "D dorian", "A minor", "G mixolydian": which notes are sharp or flat
  FIELD(float, tempo) = 100;      // quarters a minute
  FIELD(int, beats) = 8;          // eighths in a bar
  FIELD(float, swing) = 0;        // how late every second eighth comes; 0.33: like triplets
  FIELD(float, volume) = 1;
  FIELD(float, room) = 0.2f;
  FIELD(bool, isLoop) = false;
  FIELD(float, fadeOut) = 1;  // seconds, when it is stopped gently
  FIELD(std::string, chords);
  FIELD(int, shift) = 0;  // all of it that many half-tones higher
  FIELD(List<Held<MusicPart>>, part);
  FIELD(List<Held<MusicDrum>>, drum);
};
