#include "engine/ui/VideoPlayer.h"

#include <gtest/gtest.h>

#include "engine/Application.h"

namespace {

struct VideoPlayerTest : testing::Test {
  Engine::Application App;
  Engine::VideoPlayer& Player = Engine::SceneObject::Create("video").Add<Engine::VideoPlayer>();
  std::string Received;

  VideoPlayerTest() {
    App.Start();
    Engine::VideoPlayer::SimulatedLength = 1;
    Player.Url = "intro.mp4";
    Player.Prepared.Add([this] { Received += "prepared "; });
    Player.Started.Add([this] { Received += "started "; });
    Player.EndReached.Add([this] { Received += "end "; });
    Player.Failed.Add([this](const std::string& error) { Received += error; });
  }
  ~VideoPlayerTest() override { Engine::VideoPlayer::SimulatedLength = 10; }
};

TEST_F(VideoPlayerTest, APreparedVideoRunsInRealTime) {
  Engine::Time::SetScale(0);
  Player.Time = 0.5;
  Player.Prepare();
  EXPECT_EQ(Received + std::to_string(int(Player.Length)), "0");
  App.Frame(0.1f);
  EXPECT_EQ(Received, "prepared ");
  EXPECT_EQ(Player.Length, 1);
  Player.Play();
  App.Frames(4, 0.1f);
  EXPECT_TRUE(Player.IsPlaying());
  EXPECT_NEAR(Player.Time, 0.9, 1e-5);
  Player.Pause();
  App.Frame(0.1f);
  EXPECT_NEAR(Player.Time, 0.9, 1e-5);
  Player.Play();
  App.Frame(0.1f);
  EXPECT_FALSE(Player.IsPlaying());
  EXPECT_EQ(Player.Time, 1);
  Player.Play();  // restarts from the beginning
  EXPECT_EQ(Player.Time, 0);
  EXPECT_EQ(Received, "prepared started started end started ");
}

TEST_F(VideoPlayerTest, ALoopingVideoReportsEachRound) {
  Player.IsLooping = Player.PlaysWhenPrepared = true;
  Player.Prepare();
  App.Frame();
  App.Frame(2.5f);
  EXPECT_EQ(Received, "prepared started end end ");
  EXPECT_NEAR(Player.Time, 0.5, 1e-5);
  Player.Stop();
  App.Frame();
  EXPECT_EQ(Player.Time + Player.Length, 0);
}

TEST_F(VideoPlayerTest, AnUnplayableVideoFails) {
  Engine::VideoPlayer::SimulatedLength = -1;
  Player.Play();
  App.Frames(3);
  EXPECT_EQ(Received, "The video intro.mp4 can't be played.");
  EXPECT_FALSE(Player.IsPlaying());
}

}  // namespace
