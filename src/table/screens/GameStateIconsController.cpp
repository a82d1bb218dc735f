/*
 * Shows one of three icons for a game state and hides the others.
 */
#include "table/screens/GameStateIconsController.h"

#include <stdexcept>

#include "platform/drawing/Image.h"

DESCRIBE(GameStateIconsController)

void GameStateIconsController::Setup(WeeklyGameState state) {
  // The state is the index here, so the order must match the enum's.
  const Ref<Image> images[] = {winImage, loseImage, notPlayedImage};
  for (const Ref<Image>& image : images) image->object->SetActive(false);
  const auto shown = size_t(state);
  if (shown >= std::size(images)) throw std::out_of_range("weeklyGameState");
  images[shown]->object->SetActive(true);
}
