#include "services/network/app_date_time.h"

#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/device/device.h"
#include "services/network/stored_time.h"

namespace services {
namespace {

using foundation::DateTime;

constexpr char OffsetSetting[] = "AppDateTimeServerOffset";
constexpr char LastValidSetting[] = "AppDateTime_LatestValidTime";
constexpr char BootSetting[] = "AppDateTimeBoot";
constexpr std::chrono::minutes SaveInterval{10};
constexpr std::chrono::seconds BootTolerance{10};

AppDateTime* currentClock = nullptr;

engine::Settings& ClockSettings() {
    return engine::Device::Current().Settings();
}

DateTime DeviceTime() {
    return foundation::FromEpoch(0) + std::chrono::microseconds(engine::FrameLoop::Current().Clock().UtcMicroseconds());
}

DateTime GetUtcBootTime() {
    return foundation::FromEpoch(0) +
           std::chrono::milliseconds(engine::FrameLoop::Current().Clock().BootMilliseconds());
}

// The moment at which the device was started moves when its clock is set.
bool IsDateSameSinceLastValidation() {
    const auto trusted = DateTime::FromInvariantText(ClockSettings().Text(BootSetting));
    return trusted && std::chrono::abs(GetUtcBootTime() - *trusted) < BootTolerance;
}

}  // namespace

AppDateTime::AppDateTime(NtpClock ntpClock, HTTPClock httpClock)
    : ntpClock_(std::move(ntpClock)),
      httpClock_(std::move(httpClock)),
      lastValidTime_(FromRoundTripText(ClockSettings().Text(LastValidSetting)).value_or(DeviceTime())),
      outer_(std::exchange(currentClock, this)) {
    if (const auto offset = FromDurationText(ClockSettings().Text(OffsetSetting));
        offset && IsDateSameSinceLastValidation()) {
        serverOffset_ = *offset;
        SetValidated(true);
        SaveLastValidTime();
    }
    frame_ = engine::FrameLoop::Current().On(engine::Phase::Update).Subscribe([this] {
        if (validated_ && DeviceTime() + serverOffset_ - lastValidTime_ > SaveInterval) SaveLastValidTime();
    });
    pause_ = engine::Device::Current().Platform().Paused.Subscribe([this](bool paused) { OnPause(paused); });
    Sync();
}

AppDateTime::~AppDateTime() {
    currentClock = outer_;
}

DateTime AppDateTime::UtcNow() {
    if (!currentClock) return DeviceTime();
    return currentClock->validated_ ? DeviceTime() + currentClock->serverOffset_ : currentClock->lastValidTime_;
}

bool AppDateTime::Validated() {
    return currentClock && currentClock->validated_;
}

std::int64_t AppDateTime::MillisecondsSince(const DateTime& moment) {
    return std::chrono::duration_cast<std::chrono::milliseconds>(UtcNow() - moment).count();
}

void AppDateTime::Sync() {
    waitingClock_ = true;
    queries_ = {};
    TakeTime(ntpClock_.Sync(queries_.Token()), queries_.Token()).Forget();
    TakeTime(httpClock_.Sync(queries_.Token()), queries_.Token()).Forget();
}

engine::Task<> AppDateTime::TakeTime(engine::Task<NetworkTime> query, engine::CancellationToken token) {
    const NetworkTime time = co_await query;
    token.ThrowIfCancelled();
    if (!time || !waitingClock_) co_return;
    waitingClock_ = false;
    serverOffset_ = *time - DeviceTime();
    ClockSettings().SetText(BootSetting, GetUtcBootTime().ToInvariantText());
    ClockSettings().SetText(OffsetSetting, ToDurationText(serverOffset_));
    SetValidated(true);
    SaveLastValidTime();
    ClockSettings().Save();
}

void AppDateTime::OnPause(bool paused) {
    if (paused) {
        // An answer that lay unread during the pause would be wrong by its length.
        queries_.Cancel();
    } else {
        if (!IsDateSameSinceLastValidation()) SetValidated(false);
        if (!validated_ || waitingClock_) Sync();
    }
    SaveLastValidTime();
}

void AppDateTime::SetValidated(bool validated) {
    if (std::exchange(validated_, validated) != validated) OnValidationChanged.Raise(validated);
}

void AppDateTime::SaveLastValidTime() {
    if (!validated_) return;
    lastValidTime_ = DeviceTime() + serverOffset_;
    ClockSettings().SetText(LastValidSetting, ToRoundTripText(lastValidTime_));
}

}  // namespace services
