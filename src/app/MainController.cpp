/*
 * Describes the anchor field; the behaviour itself is inline in the class.
 */
#include "app/MainController.h"

DESCRIBE(MainController, menuUIAnchor)
