#pragma once
#include "platform/base/Fields.h"
#include "platform/objects/Component.h"
#include "platform/scenes/Template.h"

class Button;
class Canvas;
class QuietTavern;
class ScrollView;
class Text;
struct CrossPromoGameInfo;

// The list of our other games, fetched anew at every opening, and two ways to stay in touch with us.
class CrossPromoUIController : public Component {
 public:
  Ref<Canvas> canvas;
  Ref<SceneObject> topAnchor;  // what moves
  Ref<ScrollView> scrollUI;
  Template crossPromoGameListItem{"CrossPromoGameListItem"};
  Held<CrossPromoGameInfo> crossPromoGameInfo;
  Ref<Text> statusText;    // in place of the rows
  Ref<QuietTavern> quiet;  // above it
  Ref<Button> closeButton, newsletterButton, discordButton;

  void Display();
  void Close();
  void Newsletter();
  void Discord();
  void MoveToLayer(int layer);
  static void MoveTextToLayer(const Ref<SceneObject>& text, int layer);  // spare
  void AdjustHeight();  // spare: takes what a tall screen has more
  FIELDS(CrossPromoUIController)

 private:
  Co CoClose();
  Co CoLoadGames();
  bool isClosing = false;
};
