#pragma once

#include <string>
#include <vector>

#include "engine/scene/Node.h"
#include "ui/panels/links/StageScreens.h"

class Label;
class Texture;

// The opening story on five pages: lines are typed out, pictures slide in, and then the page's buttons appear.
// It is no panel: Panel::ShowComic makes one for each showing.
class ComicPanel : public Component, public App::UI::IComicPanel {
    COMPONENT(ComicPanel, Component)

    void Init(bool isOption) override;
    void End();

    // A mark on the device. Whether the comic shows goes by User::IsViewComic alone.
    static void SetComicView(int seen);
    static bool IsComicView();

private:
    // The typing time of a line and the rest after it, in seconds; then it may slide to its place.
    struct Pace {
        float typing = 0;
        float rest = 0;
        bool slides = false;
    };

    // What stands on a page before it plays.
    struct Page {
        Routine (ComicPanel::*play)();
        std::vector<Ref<Label>> lines;
        std::vector<std::pair<Ref<Node>, Vec3>> starts;
    };

    void OnClickedNext();
    void OnClickedPrev();
    void OnClickedExit() { End(); }
    void OnClickedSkipOne();
    void OnClickedSkipAll();

    Page PageOf(int page) const;
    std::vector<Ref<Texture>> Pictures() const;
    void ShowPictures();
    void setPage(int page);
    void setTimePage(int page, float duration);
    void setButton();

    Routine PlayPage(Routine pageSequence);
    Routine Page1();
    Routine Page2();
    Routine Page3();
    Routine Page4();
    Routine Page5();
    Routine TextScroll(Ref<Label> label, int textNo, Pace pace);
    Routine playObject(Ref<Node> node);
    Routine playSpriteList(float delay);

    Ref<Texture> s1_Unlit, s1_Panel1, s2_Panel1, s3_Panel1, s3_Panel2, s4_Panel2, s5_Panel1;
    std::vector<Ref<Texture>> s4_Panels;
    Ref<Label> s1_labelLine1, s1_labelLine2, s2_labelLine1, s2_labelLine2, s2_labelLine3;
    Ref<Label> s3_labelLine1, s3_labelLine2, s3_labelLine3, s4_labelLine1, s4_labelLine2;
    Ref<Label> s5_labelLine1, s5_labelLine2;
    Ref<Node> s2_Grp1, s3_Grp1, s4_Grp1;
    Ref<Label> labelNext;
    Ref<Node> buttonSkipAll, buttonSkipOne, buttonPrev, buttonNext, grpOff;
    std::vector<Ref<Node>> grpList;

    bool OpensTheGame() const;

    Routine sequence;
    int currentPage = 1;
    bool cancelTyping = false;  // the rest of this page runs without waits
    bool isOpt = false;         // opened from the options screen
    bool isEnd = false;         // it ends with this page
    bool isFinish = false;      // the page's buttons are up
};
