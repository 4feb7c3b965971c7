#include "sdk/videostreaming/VideoStreamingApi.h"

namespace Kestrix::VideoStreaming {

// ---- Playback

void VideoStreamingApi::LoadVideo(Engine::Ref<Engine::VideoPlayer> videoPlayer, const VideoSource& source) {
  StopVideo();  // the old player would still report its end here
  _player = std::move(videoPlayer);
  _player->Prepared.Add(Engine::Bind<&VideoStreamingApi::HandlePrepared>(this));
  _player->Started.Add(Engine::Bind<&VideoStreamingApi::HandleStart>(this));
  _player->EndReached.Add(Engine::Bind<&VideoStreamingApi::HandleEnd>(this));
  _player->Failed.Add(Engine::Bind<&VideoStreamingApi::HandleFailure>(this));
  _player->Url = source.Url;
  _player->PlaysWhenPrepared = source.AutoPlay;
  _player->Time = source.StartSecond;
  _player->IsLooping = source.Loop;
  _player->Aspect = source.AspectRatio;
  _player->RenderMode = source.RenderMode;
  MakeControls();
  _player->Prepare();
}

void VideoStreamingApi::HandlePrepared() {
  _controls->ShowLoading(false);
  _controls->ShowPlaying(_player->PlaysWhenPrepared);
  _controls->ShowTime(_player->Time, _player->Length);
  _analytics.SetVideoInfo(_player->Url, _player->Length);
  if (_player->PlaysWhenPrepared) PlayVideo();
}

void VideoStreamingApi::HandleFailure(const std::string&) {
  _controls->ShowLoading(false);
  _controls->ShowPlaying(_player->PlaysWhenPrepared);
}

void VideoStreamingApi::HandleStart() {
  if (std::exchange(_hasStarted, true)) return;
  _analytics.TrackVideoStart();
  _videoStart.Raise();
}

// A looping video restarts by itself, so its controls don't change.
void VideoStreamingApi::HandleEnd() {
  if (!_player->IsLooping) {
    _hasFinished = true;
    _controls->ShowPlaying(false);
    _controls->ShowFinished(true);
    _controls->ShowTime(0, _player->Length);
    _controls->ResetUIVisibility();
  }
  _analytics.TrackVideoFinish(_player->Length);
  _videoFinished.Raise();
}

void VideoStreamingApi::PlayVideo() {
  if (std::exchange(_hasFinished, false)) {
    _controls->ShowFinished(false);
    _analytics.TrackVideoRestart(_player->Time);
  }
  _controls->ShowPlaying(true);
  _controls->ResetUIVisibility();
  _player->Play();
}

void VideoStreamingApi::PauseVideo() {
  _controls->ShowPlaying(false);
  if (!_player->IsPlaying()) return;
  _analytics.TrackVideoAction("pause", _player->Time);
  _controls->ResetUIVisibility();
  _player->Pause();
}

void VideoStreamingApi::OnVideoClosed() {
  _hasStarted = false;
  _onCanvasClose.Raise();
}

// ---- The controls

void VideoStreamingApi::MakeControls() {
  _hasFinished = _isFullScreen = _isSeeking = _player->IsMuted = false;
  _controls = Engine::MakeOwned<VideoControls>(_font);
  _controls->PlayClicked.Add(Engine::Bind<&VideoStreamingApi::HandlePlayClicked>(this));
  _controls->PauseClicked.Add(Engine::Bind<&VideoStreamingApi::PauseVideo>(this));
  _controls->MuteClicked.Add(Engine::Bind<&VideoStreamingApi::ToggleMute>(this));
  _controls->FullScreenClicked.Add(Engine::Bind<&VideoStreamingApi::ToggleFullScreen>(this));
  _controls->SeekBegan.Add(Engine::Bind<&VideoStreamingApi::BeginSeek>(this));
  _controls->Sought.Add(Engine::Bind<&VideoStreamingApi::Seek>(this));
  _controls->SeekEnded.Add(Engine::Bind<&VideoStreamingApi::EndSeek>(this));
  _controls->ShowLoading(true);
}

void VideoStreamingApi::HandlePlayClicked() {
  PlayVideo();
  _analytics.TrackVideoAction("play", _player->Time);
}

void VideoStreamingApi::ToggleMute() {
  MuteVideo(!_player->IsMuted);
  _controls->ShowMuted(_player->IsMuted);
  _analytics.TrackVideoAction("mute", _player->Time, _player->IsMuted ? "on" : "off");
}

void VideoStreamingApi::ToggleFullScreen() {
  _isFullScreen = !_isFullScreen;
  _controls->ShowFullScreen(_isFullScreen);
  _analytics.TrackVideoAction("full_screen", _player->Time, _isFullScreen ? "on" : "off");
  _fullScreenModeChanged.Raise(_isFullScreen);
}

void VideoStreamingApi::BeginSeek() {
  _playedBeforeSeek = _player->IsPlaying();
  _timeBeforeSeek = _player->Time;
  PauseVideo();
  _controls->SetFading(false);
  _isSeeking = true;
}

void VideoStreamingApi::Seek(float share) {
  if (_isSeeking) _player->Time = share * _player->Length;
}

void VideoStreamingApi::EndSeek() {
  const double time = _player->Time;
  _isSeeking = false;
  if (_playedBeforeSeek) PlayVideo();
  _analytics.TrackVideoScrub(time, _timeBeforeSeek);
  _controls->ShowTime(time, _player->Length);
  _controls->ResetUIVisibility();
}

void VideoStreamingApi::Update() {
  if (!_player) return;
  if (_player->IsPlaying()) {
    _controls->ShowTime(_player->Time, _player->Length);
  } else if (_isSeeking) {
    _controls->ShowSeek(_player->Length);
  }
  _controls->Update(_player->IsPlaying());
}

}  // namespace Kestrix::VideoStreaming
