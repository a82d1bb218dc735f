/*
 * Keeps an event's listeners and hands out a copy of the list to raise from, so joining or leaving
 * meanwhile does not disturb the round.
 */
#include "platform/base/Event.h"

void EventBase::Add(Held<Entry> entry, Kept* owner) {
  entry->owner = owner;
  if (entries.size() == entries.capacity())  // before it takes more room: it may never be raised
    std::erase_if(entries, [](const Held<Entry>& entry) { return !entry->Hears(); });
  entries.push_back(std::move(entry));
}

void EventBase::LeaveAllOf(const Kept* owner) {
  std::erase_if(entries, [owner](const Held<Entry>& entry) {
    // The assignment is meant: a copy from Heard may still hold this entry, and Raise asks it
    // again.
    return entry->owner.Get() == owner && (entry->hasLeft = true);
  });
}

bool EventBase::HasListeners() const {
  for (const Held<Entry>& entry : entries)
    if (entry->Hears()) return true;
  return false;
}

std::vector<Held<EventBase::Entry>> EventBase::Heard() {
  std::erase_if(entries, [](const Held<Entry>& entry) { return !entry->Hears(); });
  return entries;
}
