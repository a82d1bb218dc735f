#include "shop/TavroIAPManager.h"

DESCRIBE(TavroIAPManager)
