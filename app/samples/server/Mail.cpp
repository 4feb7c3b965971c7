// The players' mail, and the presents in it.

#include "app/samples/server/Mail.h"

#include <algorithm>

#include "app/samples/server/Inventory.h"

namespace Quib::Samples {

using namespace Client;
using enum TEInboxMessageStatus;

Mail::Mail() : Letters(Authored<TGetPlayerInboxResponse>("inbox").InboxMessages) {}

TInboxMessage* Mail::Find(const std::string& id) {
  const auto letter = std::ranges::find_if(Letters, [&](const TInboxMessage& one) { return one.Id == id; });
  return letter == Letters.end() ? nullptr : &*letter;
}

static void ExpireOld(Visit& visit) {
  for (TInboxMessage& letter : visit.Player().Of<Mail>().Letters) {
    const bool isOver = letter.ExpireDate > 0 && letter.ExpireDate <= visit.Time;
    if (isOver && letter.Status != CLAIMED) letter.Status = EXPIRED;
  }
}

TInboxMessage& OpenLetter(Visit& visit, const std::string& id) {
  ExpireOld(visit);
  TInboxMessage* letter = visit.Player().Of<Mail>().Find(id);
  if (!letter) Visit::Refuse(TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_LOAD_MESSAGE, id);
  if (letter->Status == CLAIMED || letter->Status == EXPIRED) {
    Visit::Refuse(TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE, id);
  }
  return *letter;
}

static void List(TGetPlayerInboxResponse& told, Visit& visit) {
  ExpireOld(visit);
  told.InboxMessages = visit.Player().Of<Mail>().Letters;
}
static const Answer _list("/inbox/getPlayerInbox", &List);

static void Read(const TReadPlayerInboxMessageRequest& asked, Visit& visit) {
  OpenLetter(visit, asked.MessageId).Status = READ;
}
static const Answer _read("/inbox/readPlayerInboxMessage", &Read);

static void Claim(const TClaimPlayerInboxMessageRequest& asked, TClaimPlayerInboxMessageResponse& told, Visit& visit) {
  TInboxMessage& letter = OpenLetter(visit, asked.MessageId);
  for (const TItemDrop& prize : letter.ClaimablePrizes) Drop(visit, prize.ItemId, prize.Amount);
  told.ModifiedItems = letter.ClaimablePrizes;
  letter.Status = CLAIMED;
}
static const Answer _claim("/inbox/claimPlayerInboxMessage", &Claim);

}  // namespace Quib::Samples
