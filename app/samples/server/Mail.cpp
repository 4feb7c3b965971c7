// The players' mail, and the presents in it.

#include "app/samples/server/Mail.h"

#include <algorithm>

#include "app/samples/server/Crates.h"
#include "app/samples/server/Inventory.h"
#include "app/samples/server/Leaderboards.h"

namespace Quib::Samples {

using namespace Client;
using enum TEInboxMessageStatus;

Mail::Mail() : Letters(Authored<TGetPlayerInboxResponse>("inbox").InboxMessages) {}

TInboxMessage* Mail::Find(const std::string& id) {
  const auto letter = std::ranges::find_if(Letters, [&](const TInboxMessage& one) { return one.Id == id; });
  return letter == Letters.end() ? nullptr : &*letter;
}

void SendReward(ServerPlayer& player, TInboxMessage letter, const TReward& reward) {
  Mail& mail = player.Of<Mail>();
  if (mail.Find(letter.Id)) return;
  letter.Status = UNREAD;
  for (const TRewardDrop& drop : reward.GuaranteedItems) {
    TItemDrop& prize = letter.ClaimablePrizes.emplace_back();
    prize.ItemId = drop.ItemId;
    prize.Amount = drop.MinAmount;
  }
  mail.Letters.push_back(std::move(letter));
}

// Marks letters as expired when their time is over. Authored letters contain an age and a term, which become dates when
// the player gets the letter.
static void ExpireOld(ServerCall& call) {
  static constexpr int64_t longestTerm = 365LL * 24 * 60 * 60 * 1000;
  for (TInboxMessage& letter : call.Player().Of<Mail>().Letters) {
    if (letter.ReceiveDate < longestTerm) letter.ReceiveDate = call.Time - letter.ReceiveDate;
    if (letter.ExpireDate > 0 && letter.ExpireDate < longestTerm) letter.ExpireDate = call.Time + letter.ExpireDate;
    const bool isOver = letter.ExpireDate > 0 && letter.ExpireDate <= call.Time;
    if (isOver && letter.Status != CLAIMED) letter.Status = EXPIRED;
  }
}

TInboxMessage& OpenLetter(ServerCall& call, const std::string& id) {
  ExpireOld(call);
  TInboxMessage* letter = call.Player().Of<Mail>().Find(id);
  if (!letter) ServerCall::Refuse(TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_LOAD_MESSAGE, id);
  if (letter->Status == CLAIMED || letter->Status == EXPIRED) {
    ServerCall::Refuse(TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE, id);
  }
  return *letter;
}

static void List(TGetPlayerInboxResponse& response, ServerCall& call) {
  SendLeaguePayouts(call);
  ExpireOld(call);
  response.InboxMessages = call.Player().Of<Mail>().Letters;
}
static const Endpoint _list("/inbox/getPlayerInbox", &List);

static void Read(const TReadPlayerInboxMessageRequest& request, ServerCall& call) {
  OpenLetter(call, request.MessageId).Status = READ;
}
static const Endpoint _read("/inbox/readPlayerInboxMessage", &Read);

static void Claim(const TClaimPlayerInboxMessageRequest& request, TClaimPlayerInboxMessageResponse& response,
                  ServerCall& call) {
  TInboxMessage& letter = OpenLetter(call, request.MessageId);
  for (const TItemDrop& prize : letter.ClaimablePrizes) {
    if (const auto contents = GiveContents(call, prize.ItemId)) {
      ShowDrops(call, *contents);
    } else {
      Drop(call, prize.ItemId, prize.Amount);
    }
  }
  response.ModifiedItems = letter.ClaimablePrizes;
  letter.Status = CLAIMED;
}
static const Endpoint _claim("/inbox/claimPlayerInboxMessage", &Claim);

}  // namespace Quib::Samples
