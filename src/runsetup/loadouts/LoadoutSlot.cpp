/*
 * Draws the two looks of a loadout slot, empty or filled, by setting its name, background and
 * sign. Derived slots choose between them and pass in their own text field.
 */
#include "runsetup/loadouts/LoadoutSlot.h"

#include "platform/drawing/Image.h"
#include "platform/motion/Tween.h"
#include "platform/text/Localization.h"
#include "platform/text/Text.h"
#include "table/cards/TextUtility.h"

DESCRIBE(LoadoutSlot)

void LoadoutSlot::ShowEmpty(const Ref<Text>& name, const std::string& term, const std::string& sign) {
  // An empty slot gets a term to be looked up, whereas ShowFilled expects the finished text.
  name->SetText(Localization::Get(term));
  name->SetColor(TextUtility::HexToColor("#685141"));
  Get<Image>()->SetSprite(Sprite::Load("UI/field"));  // light, for the brown letters
  icon->SetSprite(menuAtlas.Find(sign));
}

void LoadoutSlot::ShowFilled(const Ref<Text>& name, const std::string& text, const std::string& sign,
                             bool isFixed) {
  name->SetText(text);
  name->SetColor(Color());
  Get<Image>()->SetSprite(Sprite::Load("UI/row"));
  icon->SetSprite(menuAtlas.Find(sign));
  // A faint sign tells that a tap won't take this one out.
  if (isFixed) TweenFade(icon, 0.2f, 0.2f)->SetEase(Ease::OutSine);
}
