/*
 * Plays the whole change of scene as one routine that finally destroys its own object.
 */
#include "app/SceneFade.h"

#include "platform/Scenes.h"
#include "platform/Tween.h"

DESCRIBE(SceneFade, scene, seconds, curtain)

void SceneFade::OnStarted() {
  // The load would otherwise end CoFade halfway.
  object->SurviveSceneLoads();
  Start(this, CoFade());
}

Co SceneFade::CoFade() {
  co_await TweenFade(curtain, 0, 0.35f);
  co_await Seconds(seconds);
  co_await TweenFade(curtain, 1, 0.3f)->SetEase(Ease::InQuad);
  co_await Scenes::Load(scene);
  co_await TweenFade(curtain, 0, 0.5f);
  Destroy(object);
}
