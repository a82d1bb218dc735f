/*
 * Puts a mode's sign on a banner picked by chance, with the nails that belong to that banner.
 */
#include "table/screens/ModeBoard.h"

#include "platform/base/Chance.h"
#include "platform/drawing/Image.h"
#include "table/screens/ModeNames.h"

DESCRIBE(ModeBoard)

void ModeBoard::ShowBoard(GameMode::Mode mode) { ShowBoard(ModePictureName(mode)); }

void ModeBoard::ShowBoard(const std::string& sign) {
  // Gives 0 or 1: banner 0 shows one nail object, banner 1 shows two.
  const int banner = Chance::Range(0, 2);
  bannerImg->SetSprite(menuAtlas.Find("modeMenuBanner" + std::to_string(banner)));
  nailBanner0->SetActive(banner == 0);
  nailBanner1_0->SetActive(banner == 1);
  nailBanner1_1->SetActive(banner == 1);
  modeIcon->SetSprite(menuAtlas.Find("modeIcon_" + sign));
  modeIcon->SetNativeSize();
}
