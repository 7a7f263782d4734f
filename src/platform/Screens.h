#pragma once

// What this floor tells open screens. It finds them with Core::Panels::As.
namespace Platform {

// The side menu.
class NoticeBadgeScreen {
public:
    virtual ~NoticeBadgeScreen() = default;
    virtual void UpdateNoticeNotifiedInfo(bool isNew) = 0;
};

// The battle screen of the mine defence and the goods popup of the cave, which pause their battle for a video.
class PausedForAdScreen {
public:
    virtual ~PausedForAdScreen() = default;
    virtual void Resume() = 0;
};

}  // namespace Platform
