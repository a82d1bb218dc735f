/*
 * Ties a Kept object to its Refs through one shared peg, made for the first Ref and deleted with
 * the last, whichever of object and Refs goes first.
 */
#include "platform/base/Ref.h"

#include <string>

#include "platform/base/List.h"

Kept::~Kept() {
  if (peg) peg->kept = nullptr;
}

RefBase::RefBase(Kept* kept) {
  if (!kept) return;
  if (!kept->peg) kept->peg = new Kept::Peg{0, kept};
  peg = kept->peg;
  ++peg->refs;
}

void RefBase::Free() {
  // The object may live on without Refs; cleared, it gets a new peg from the next one.
  if (peg->kept) peg->kept->peg = nullptr;
  delete peg;
}

void ThrowGone(bool wasThere) {
  throw Gone(wasThere ? "used something that has been destroyed" : "used something that was never set");
}

void ThrowOutOfRange(long index, long count) {
  throw std::out_of_range("asked a list of " + std::to_string(count) + " for element " +
                          std::to_string(index));
}
