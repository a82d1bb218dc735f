/*
 * Answers each question at once with no, clearing both the flag of success and the one that askers
 * wait on.
 */
#include "live/InternetUtility.h"

DESCRIBE(InternetUtility)

void InternetUtility::CheckInternetConnection() {
  hasInternetConnection = false;
  checkingInternetConnection = false;
}

Co InternetUtility::CoRequestDate() {
  requestingDatehasSucceeded = false;
  isRequestingDate = false;
  co_return;
}

void InternetUtility::RequestUserID() {
  requestingUserIDhasSucceeded = false;
  requestingUserID = false;
}
