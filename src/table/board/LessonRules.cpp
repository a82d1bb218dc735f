/*
 * Hands out the running lesson's rules in a tutorial, otherwise one shared default object.
 */
#include "table/board/LessonRules.h"

#include "playerdata/Teaching.h"

Co LessonRules::CoAfterPush(bool) { co_return; }

LessonRules& Lesson() {
  static const Held<LessonRules> ordinary = New<LessonRules>();
  return IsTutorial() && LessonRules::current ? *LessonRules::current : *ordinary;
}
