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
  FIELDS(CrossPromoUIController)
  FIELD(Ref<Canvas>, canvas);
  FIELD(Ref<SceneObject>, topAnchor);  // what moves
  FIELD(Ref<ScrollView>, scrollUI);
  Template crossPromoGameListItem{"CrossPromoGameListItem"};
  Held<CrossPromoGameInfo> crossPromoGameInfo;
  FIELD(Ref<Text>, statusText);    // in place of the rows
  FIELD(Ref<QuietTavern>, quiet);  // above it
  FIELD(Ref<Button>, closeButton, newsletterButton, discordButton);

  void Display();
  void Close();
  void Newsletter();
  void Discord();
  void MoveToLayer(int layer);
  static void MoveTextToLayer(const Ref<SceneObject>& text, int layer);  // spare
  void AdjustHeight();  // spare: takes what a tall screen has more

 private:
  Co CoClose();
  Co CoLoadGames();
  bool isClosing = false;
};
