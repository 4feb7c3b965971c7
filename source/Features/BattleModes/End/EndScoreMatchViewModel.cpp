#include "source/Features/BattleModes/End/EndScoreMatchViewModel.h"

#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(EndScoreMatchViewModel, InitializableViewModel, ScoreBinding, TotalScore, ContinueButtonEnabled,
         ContinueButtonInteractable, PointsImagePath, IsVictory, OnStarsFinished, _perItemDelay);

void EndScoreMatchViewModel::Initialize() {
  _scoreFacade = The<ScoreFacade>();
  _endMatchSystem = The<EndMatchSystem>();
}

void EndScoreMatchViewModel::OnShow() {
  InitializableViewModel::OnShow();
  ContinueButtonInteractable = ContinueButtonEnabled = false;
  IsVictory = _endMatchSystem->IsVictory;
}

void EndScoreMatchViewModel::OnHide() {
  InitializableViewModel::OnHide();
  StopRoutine(_counting);
  DownloadableAssetHelper::ClearHandle(std::exchange(_scoreIcon, ""), this);
}

void EndScoreMatchViewModel::LoadScoreIcon(const std::string& scorePointsIconUrl) {
  _scoreIcon = scorePointsIconUrl;
  DownloadableAssetHelper::DownloadAndFillRawImage(scorePointsIconUrl, this, PointsImagePath);
}

void EndScoreMatchViewModel::OnShowScore() {
  _scores.clear();
  _scoreFacade->GetScorePoints(_scores);
  _totalScore = _scoreFacade->GetTotalScorePoints();
  for (size_t i = 0; i < _scores.size(); ++i) _scores[i].ShowTimer = _perItemDelay * float(i + 1);
}

void EndScoreMatchViewModel::StartScorePointsFeedback() {
  ScoreBinding = _scores;
  StopRoutine(_counting);
  _counting = StartRoutine(CountUp());
}

Engine::Routine EndScoreMatchViewModel::CountUp() {
  const float duration = _perItemDelay * float(_scores.size());  // 0 if there are no rows
  TotalScore = "0";
  for (float time = 0; time < duration;) {
    co_await Engine::NextFrame();
    time += Engine::Time::Delta();
    const double part = std::min(time / duration, 1.f);
    TotalScore = StringUtils::ToUnitPresentationCommaOnly(int64_t(part * _totalScore));
  }
  ContinueButtonEnabled = true;
}

}  // namespace Quib
