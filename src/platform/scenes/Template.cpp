/*
 * Looks a template's plan up by name in Content and lets it build the object below the given
 * parent.
 */
#include "platform/scenes/Template.h"

#include "platform/scenes/Content.h"
#include "platform/scenes/ContentPlan.h"

bool Template::Exists(std::string_view name) { return Content::HasTemplate(name); }

Ref<SceneObject> Create(const Template& from, Ref<SceneObject> parent) {
  // Tested before the lookup so that an unset template gets a message of its own.
  if (!from) throw Gone("asked to create from a template that was never set");
  const ContentPlan* const plan = Content::FindTemplate(from.Name());
  if (!plan) throw Gone("there is no template '" + from.Name() + "'");
  return plan->Make(parent);
}
