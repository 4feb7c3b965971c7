// Tests requests: what is sent, and how a response reaches the caller.
#include "client/Request.h"

#include <gtest/gtest.h>

#include "client/HashGenerator.h"
#include "client/ThriftConvert.h"
#include "client/Unused/StringGenerator.h"
#include "engine/core/Random.h"
#include "protocol/account.h"
#include "protocol/endpoints/battle.h"
#include "protocol/endpoints/competition.h"
#include "protocol/endpoints/platform.h"
#include "protocol/endpoints/player.h"
#include "protocol/envelope.h"
#include "protocol/profile_settings.h"
#include "protocol/values.h"

using namespace Quib::Client;

namespace {

// Records the calls of its callbacks.
struct Caller : Engine::Object {
  void HandleResponse(const std::shared_ptr<const TLoginV2Response>& response) { Responses.push_back(response); }
  void HandleParsed(const TypedParsedServiceResponse<TLoginV2Response>& parsed) {
    Responses.push_back(parsed.ServiceResponse());
    Removed = parsed.RemovedItemsIds();
    Context = parsed.Context;
  }
  void HandleError(const ErrorResponse& error) { Errors.push_back(error.Code); }

  std::vector<std::shared_ptr<const TLoginV2Response>> Responses;
  std::vector<int32_t> Errors;
  SortedSet<std::string> Removed;
  Engine::Any Context;
};

LoginV2 MakeLogin(Caller& caller) {
  auto request = std::make_shared<TLoginV2Request>();
  request->DeviceId = "device";
  return LoginV2(request, Engine::Bind<&Caller::HandleResponse>(&caller), Engine::Bind<&Caller::HandleError>(&caller),
                 Engine::Bind<&Caller::HandleParsed>(&caller));
}

}  // namespace

TEST(Request, ARequestCarriesItsRecordAndHeaders) {
  Caller caller;
  LoginV2 login = MakeLogin(caller);
  login.BasePath = "https://game.example";
  EXPECT_EQ(login.GetMethod(), "POST");
  EXPECT_EQ(login.GetPath(), "https://game.example/authentication/v2/login");
  EXPECT_EQ(login.Headers, (std::map<std::string, std::string>{{"Accept", "application/x-thrift"},
                                                               {"Content-Type", "application/x-thrift"}}));
  EXPECT_EQ(ThriftConvert::DeserializeObject<TLoginV2Request>(login.GetRequestBuffer())->DeviceId, "device");
  EXPECT_EQ(dynamic_cast<IAuthenticatedDataRequest*>(static_cast<Request*>(&login)), nullptr);

  GetPlayer any(std::make_shared<TString>(), {}, {});
  EXPECT_EQ(any.GetRequestBuffer(), Engine::Bytes{0}) << "an empty record is a record";
  EXPECT_TRUE(GetPlayer(nullptr, {}, {}).GetRequestBuffer().empty());
  any.SetAccessToken("first");
  any.SetAccessToken("second");
  EXPECT_EQ(any.Headers["accessToken"], "second");
}

TEST(Request, ARequestUnwrapsItsResponse) {
  Caller caller;
  LoginV2 login = MakeLogin(caller);
  login.Context = std::string("mine");

  TLoginV2Response response;
  response.Bound = true;
  TResponseWrapper wrapper;
  wrapper.ThriftResponseData = ThriftConvert::SerializeObject(response);
  wrapper.RemovedModelIds = {"hat"};
  auto parsed = login.ParseResponseWrapper(ThriftConvert::SerializeObject(wrapper));
  EXPECT_FALSE(parsed->ModifiedPlayerModels().IsSet());
  login.OnParsedServiceResponseCallback(*parsed);
  login.OnResponseCallback(parsed->GetServiceResponse());
  ASSERT_EQ(caller.Responses.size(), 2u);
  EXPECT_TRUE(caller.Responses[0]->Bound);
  EXPECT_EQ(caller.Responses[0], caller.Responses[1]);
  EXPECT_EQ(caller.Removed, SortedSet<std::string>{"hat"});
  EXPECT_EQ(caller.Context, Engine::Any("mine"));

  parsed = login.ParseResponseWrapper({});
  EXPECT_EQ(parsed->GetServiceResponse(), nullptr);
  EXPECT_FALSE(parsed->RemovedItemsIds().IsSet());

  // A call that expects no response data ignores it, even if it is invalid.
  wrapper.ThriftResponseData = {0xff};
  EXPECT_EQ(
      BanUnderAgePlayer({}, {}).ParseResponseWrapper(ThriftConvert::SerializeObject(wrapper))->GetServiceResponse(),
      nullptr);
  EXPECT_THROW(login.ParseResponseWrapper(ThriftConvert::SerializeObject(wrapper)), Engine::SerializationError);
}

TEST(Request, AnInvalidatedRequestForgetsItsResponse) {
  Caller caller;
  LoginV2 login = MakeLogin(caller);
  int invalidated = 0;
  auto error = std::make_shared<ErrorResponse>(408, nullptr, Engine::Any());
  login.SetErrorHandler([](const std::shared_ptr<const ErrorResponse>& reply, Request& request) {
    request.ErrorResponse = reply;
    request.RequestState = ERequestState::Error;
  });
  login.SetErrorCallbackHandler([](const std::shared_ptr<const ErrorResponse>& reply, Request& request) {
    request.Invalidate();  // as if a handler had submitted it again
    request.SetErrorCallbackHandler({});
    request.OnErrorCallback(*reply);
  });
  login.HandleErrorResponse(error);
  login.HandleErrorCallback();
  EXPECT_EQ(caller.Errors, std::vector<int32_t>{408});

  login.HasDataModelError = true;
  login.SetRequestInvalidatedHandler([&](Request&) { ++invalidated; });
  login.Invalidate();
  login.Invalidate();
  EXPECT_EQ(invalidated, 1);
  EXPECT_EQ(login.ErrorResponse, nullptr);
  EXPECT_FALSE(login.HasDataModelError);
  login.HandleParsedServiceResponse(login.ParseResponseWrapper({}));
  EXPECT_EQ(login.SubmissionCounter, 2);
}

TEST(Request, ArgumentsArePartOfThePathOfARequest) {
  EXPECT_EQ(ListModels::RequestPath(""), "/model/listModels");
  EXPECT_EQ(ListModels::RequestPath("12;7"), "/model/listModels/12/7");
  EXPECT_EQ(ListFixedCampaignModelsV2::RequestPath("12;7", "new;players"),
            "/model/listFixedCampaignModelsV2/12/7/new;players");
  EXPECT_EQ(ListFixedCampaignModelsV2("12;7", "", {}, {}, {}).GetPath(), "/model/listFixedCampaignModels");
  EXPECT_EQ(GetTrendingToons(nullptr, {}, {}, "e1").GetPath(), "/zaph/alliance/getTrendingToons/e1");
  EXPECT_EQ(ListModels(std::string("1;2"), {}, {}, {}).GetMethod(), "GET");
  EXPECT_EQ(ListModels(std::shared_ptr<const TBase>(), {}, {}, {}).GetMethod(), "POST");
}

TEST(Request, ARequestKeepsItsHash) {
  GetPlayer first(nullptr, {}, {}), second(nullptr, {}, {});
  int32_t hash = first.Hash();
  first.SetAccessToken("key");
  EXPECT_EQ(first.Hash(), hash);
  EXPECT_NE(second.Hash(), hash);
  EXPECT_EQ(HashGenerator::ComputeHashFrom({}), 0);
  EXPECT_EQ(HashGenerator::ComputeHashFrom(std::vector<Engine::Any>(3)), 3);
}

TEST(StringGenerator, RandomStringsHaveTheGivenLengthsAndLetters) {
  Engine::Random::Script({0, 0.999, 0.999, 0, 0.5, 0.999});
  std::vector<std::string> texts;
  for (const std::string& text : StringGenerator::RandomStrings("ab", 1, 2, 2)) texts.push_back(text);
  EXPECT_EQ(texts, (std::vector<std::string>{"b", "ab"}));
  EXPECT_EQ(StringGenerator::GenerateRandomString(40).size(), 40u);
}
