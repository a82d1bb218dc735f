/*
 * Keeps the table of lessons by chapter and answers from it by number or by class name. A row
 * holds a function that makes the state, so no lesson is built until `MakeLesson` asks for it.
 * Chapters have gaps: for 8 or 10 there is no row, so `MakeLesson` gives an empty `Held`, and an
 * unknown name gives -1.
 */
#include "tutorial/Lessons.h"

namespace {

// `#State` turns the class name into the string, so renaming a class also changes what
// `ChapterOfLesson` finds.
#define LESSON(chapter, State)                                            \
  {                                                                       \
    chapter, #State, []() -> Held<TutorialState> { return New<State>(); } \
  }
const struct {
  int chapter;
  const char* name;
  Held<TutorialState> (*make)();
} lessons[] = {LESSON(0, IntroductionState),
               LESSON(1, CardTypesState),
               LESSON(2, BasicCombatState),
               LESSON(3, LanesState),
               LESSON(4, ActionPointsState),
               LESSON(5, AdvancedCombatState),
               LESSON(6, SellingState),
               LESSON(7, AdvancedCombatWithSellingState),
               LESSON(9, SpellsState),
               LESSON(11, AdvancedCombatWithSpell1),
               LESSON(13, AdvancedCombatWithSpell2),
               LESSON(15, AdvancedCombatWithSpell3),
               LESSON(17, AdvancedCombatWithSpell4),
               LESSON(18, VevozoState),
               LESSON(20, HeroCombatState)};
#undef LESSON

}  // namespace

Held<TutorialState> MakeLesson(int chapter) {
  for (const auto& lesson : lessons)
    if (lesson.chapter == chapter) return lesson.make();
  return {};
}

int ChapterOfLesson(const std::string& name) {
  for (const auto& lesson : lessons)
    if (name == lesson.name) return lesson.chapter;
  return -1;
}

List<std::string> LessonNames() {
  List<std::string> names;
  for (const auto& lesson : lessons) names.Add(lesson.name);
  return names;
}
