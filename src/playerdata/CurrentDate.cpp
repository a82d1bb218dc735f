#include "gamedata/DailyDate.h"
#include "online/InternetUtility.h"
#include "playerdata/PersistentDataManager.h"

// Which day is on, by a server or else by the phone. What that means for the game stands in DailyDate.h.

// Several ask at once at the start: there is one request for all of them. One that has slept over midnight
// with the phone may still bring yesterday's date.
Co PersistentDataManager::CoRequestCurrentDate() {
  if (!internetUtility->isRequestingDate || !IsToday(dateAskedOn)) {
    dateAskedOn = DateTime::Now();
    Start(internetUtility, internetUtility->CoRequestDate());
  }
  co_await Until([this] { return !internetUtility->isRequestingDate; });
  isDateTrusted = internetUtility->requestingDatehasSucceeded;
  currentDate = isDateTrusted ? internetUtility->currentDate : DateTime::Now();
  if (isDateTrusted) secondsAhead = currentDate.seconds - dateAskedOn.seconds;
}

DateTime PersistentDataManager::Today() const { return DateTime::Now().AddSeconds(secondsAhead); }
