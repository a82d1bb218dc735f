#include "live/InternetUtility.h"

DESCRIBE(InternetUtility)

Co InternetUtility::CoRequestDate() {
  isRequestingDate = requestingDatehasSucceeded = false;
  co_return;
}
