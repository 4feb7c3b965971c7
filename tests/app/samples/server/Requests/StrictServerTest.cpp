// The sample server asks as much of a client as any other, and says no more than it must.
#include "app/samples/server/Catalogue.h"
#include "app/samples/server/EachRecord.h"
#include "app/samples/server/Inventory.h"
#include "protocol/account_progress.h"
#include "protocol/endpoints/player.h"
#include "protocol/profile_requests.h"
#include "protocol/values.h"
#include "tests/support/AskingGame.h"

namespace Quib {
namespace {

using namespace Client;

struct StrictServerTest : AskingGame {
  // Sends whatever it is given, as the body of that call.
  std::string Send(const std::string& path, std::shared_ptr<const TBase> body) {
    using AnyCall = AuthenticatedDataRequest<TBase, TBase>;
    QuibPlatformFacade::Instance().MakeRequest(std::make_shared<AnyCall>(
        "POST", path, std::move(body),
        [this](const ErrorResponse& error) { Told = error.customError ? "refused" : "failed"; },
        [this](const std::shared_ptr<const TBase>&) { Told = "done"; }, AnyCall::ParsedServiceResponseHandler()));
    return Answer();
  }
};

TEST_F(StrictServerTest, ABodyIsTheRecordOfItsCall) {
  const auto title = std::make_shared<TChangePlayerActiveTitleRequest>();
  title->NewTitle = "title_owl";
  const auto number = std::make_shared<TLong>();
  number->Value = 3;
  EXPECT_EQ(Send("/title/changePlayerTitle", title), "done");
  EXPECT_EQ(Send("/title/changePlayerTitle", number), "refused");
  EXPECT_EQ(Send("/title/changePlayerTitle", nullptr), "refused");
  EXPECT_EQ(Server.Player()->Title, "title_owl");
  EXPECT_EQ(Send("/title/disablePlayerTitle", title), "refused");
  EXPECT_EQ(Send("/title/disablePlayerTitle", nullptr), "done");
}

// Whoever looks a player's item up by the id of its model finds nothing.
TEST_F(StrictServerTest, APlayersItemsHaveIdsOfTheirOwn) {
  const auto idsIn = [](TBase& all, bool isOwned) {
    std::set<std::string> ids;
    Samples::ForEachRecord(all, [&](TBase& record) {
      if (isOwned && &record.Table() == &TPlayerAccountProgression::Own) return;  // it has no other id
      for (const FieldEntry& field : record.Table()) {
        if (field.Name != std::string_view("Id") || field.Type != WireType::Text) continue;
        ids.insert(*reinterpret_cast<const std::string*>(FieldAccess::At(record, field.Place)));
      }
    });
    ids.erase("");
    return ids;
  };
  auto models = Server.World().Of<Samples::Catalogue>()->Models;
  auto items = Server.Player().Of<Samples::Inventory>()->Items;
  const std::set<std::string> known = idsIn(models, false), owned = idsIn(items, true);
  std::vector<std::string> both;
  std::ranges::set_intersection(known, owned, std::back_inserter(both));
  EXPECT_EQ(both, std::vector<std::string>());
  EXPECT_GT(owned.size(), 30u);
}

}  // namespace
}  // namespace Quib
