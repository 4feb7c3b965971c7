#include "sdk/analytics/EventBatch.h"

#include <gtest/gtest.h>

#include "engine/core/Error.h"

namespace Kestrix::Analytics {
namespace {

Engine::Bytes BytesOf(std::string_view text) { return {text.begin(), text.end()}; }

EventBatch SomeBatch() {
  return {.DeviceToken = "t",
          .Session = "s",
          .Sequence = 3,
          .BuildType = BuildType::Production,
          .Context = {{"tenant", "u"}, {"install", "c"}}};
}

TEST(EventBatchTest, ABatchHasTheFormatOfTheCollector) {
  using namespace std::string_view_literals;
  EventBatch batch = SomeBatch();
  EXPECT_EQ(batch.Serialize(), BytesOf("\x97\xa1t\xa1s\x03\x01\x90\xa6"
                                       "client\x82\xa6tenant\xa1u\xa7install\xa1"
                                       "c"sv));
  batch.Events.push_back({.Time = 1'600'000'000'000,
                          .Priority = EventPriority::High,
                          .EventType = EventType::Custom,
                          .Name = "n",
                          .DupeIndex = 0,
                          .Parameters = {{"a", 2.0f}, {"b", 2.0}, {"c", nullptr}, {"d", true}, {"e", Engine::Bytes{7}}},
                          .Id = "i"});
  batch.Events.push_back({.Id = "j"});
  EXPECT_EQ(batch.Serialize(), BytesOf("\x97\xa1t\xa1s\x03\x01\x92"
                                       "\x97\xcf\x00\x00\x01\x74\x87\x6e\x80\x00\x02\x08\xa1n\x00\x85"
                                       "\xa1"
                                       "a\xca\x40\x00\x00\x00\xa1"
                                       "b\xcb\x40\x00\x00\x00\x00\x00\x00\x00\xa1"
                                       "c\xc0\xa1"
                                       "d\xc3\xa1"
                                       "e\xc4\x01\x07\xa1i"
                                       "\x97\x00\x00\x00\xc0\xff\x80\xa1j\xa6"
                                       "client\x82\xa6tenant\xa1u\xa7install\xa1"
                                       "c"sv));
}

TEST(EventBatchTest, ABatchSurvivesARoundTrip) {
  EventBatch batch = SomeBatch();
  batch.Context["tenant"] = {};  // no one has signed in yet
  batch.Events.push_back({.Name = "all kinds",
                          .Parameters = {{"text", std::string(70000, 'x')},
                                         {"byte", uint8_t(200)},
                                         {"large", UINT64_MAX},
                                         {"small", INT64_MIN},
                                         {"half", 0.5f},
                                         {"third", 1.0 / 3},
                                         {"none", nullptr},
                                         {"bytes", Engine::Bytes{0, 255}}}});
  batch.Events.resize(20);
  Engine::Bytes bytes = batch.Serialize();
  EXPECT_EQ(EventBatch::Deserialize(bytes).Serialize(), bytes);

  for (size_t length = 0; length < bytes.size(); length += length < 70000 ? 997 : 1) {
    EXPECT_THROW(EventBatch::Deserialize({bytes.begin(), bytes.begin() + std::ptrdiff_t(length)}),
                 Engine::SerializationError);
  }
  Engine::Bytes endless(1000, 0xdd);  // nested lists of 3.7 billion elements each
  EXPECT_THROW(EventBatch::Deserialize(endless), Engine::SerializationError);
}

TEST(EventBatchTest, BatchesOfOtherVersionsCanBeRead) {
  EventBatch batch = EventBatch::Deserialize({0x95, 0xc0, 0xa1, 's',  0xcd, 0x00, 0x03, 0x02, 0x92,  // five fields
                                              0x95, 0x01, 0x02, 0x03, 0xa1, 'n',  0x00,              // an event of five
                                              0x98, 0x01, 0x02, 0x03, 0xc0, 0x00, 0x80, 0xa1, 'i',  0x91, 0x01});
  EXPECT_EQ(batch.DeviceToken, "");
  EXPECT_EQ(batch.Sequence, 3);
  EXPECT_EQ(batch.BuildType, BuildType::AdHoc);
  EXPECT_EQ(batch.EventSource, "client");
  EXPECT_EQ(batch.Events.at(0).Name, "n");
  EXPECT_EQ(batch.Events.at(0).Id, "");
  EXPECT_EQ(batch.Events.at(1).Id, "i");
}

TEST(EventBatchTest, ARepeatedEventContainsOnlyChangedParameters) {
  EventBatch batch;
  for (const Engine::ValueMap& parameters : {Engine::ValueMap{{"level", 5}, {"xp", 10}},
                                             {{"level", 6}, {"xp", 10}},
                                             {{"xp", 10}, {"level", 5}},
                                             {{"xp", 10}, {"level", int64_t(5)}}}) {
    batch.Events.push_back({.Name = "level_up", .DupeIndex = 0, .Parameters = parameters});
  }
  batch.Events.push_back({.Name = "other", .DupeIndex = 0, .Parameters = {{"level", 5}, {"xp", 10}}});
  batch.ReduceParamsOnDuplicateEvents();
  const Text none;
  const std::tuple<Text, int32_t, Engine::ValueMap> expected[] = {
      {"level_up", 0, {{"level", 5}, {"xp", 10}}},
      {none, 0, {{"level", 6}}},
      {"level_up", 0, {{"xp", 10}, {"level", 5}}},
      {none, 2, {{"level", int64_t(5)}}},  // a value of another type
      {"other", 0, {{"level", 5}, {"xp", 10}}}};
  for (size_t i = 0; i < batch.Events.size(); ++i) {
    const Event& event = batch.Events[i];
    EXPECT_EQ(std::tuple(event.Name, event.DupeIndex, event.Parameters), expected[i]) << i;
  }
}

}  // namespace
}  // namespace Kestrix::Analytics
