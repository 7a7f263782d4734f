#pragma once

#include "engine/scene/Node.h"
#include "ui/panels/links/CommonScreens.h"

class Button;
class Label;
class Progress;
class Texture;

// The title: a bar and a line of text while the game starts, then the button that enters it.
class MainTitle : public Component, public App::UI::IMainTitle {
    COMPONENT(MainTitle, Component)

    void SetTitleLogo() override;
    void SetProcess(int now, int max) override;
    void SetProgressLabel(const std::string& message) override;
    void EndLoading() override;
    void SetLabelTouch() override;
    void ReleaseTitleTexture() override;

    // In units, for a screen of so many pixels.
    static float BackgroundWidth(Vec2 screen, float pictureWidth);

    void OnCreate() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void PlaceWidgets();
    void SetTitleLog();
    void SetTitleImageName();
    void OnClickedStart();
    void GoOnAlone();

    Ref<Node> progressBar, goStart;
    Ref<Progress> progressBarFill;
    Ref<Label> labelVersion, labelProgress;
    Ref<Button> buttonStart;
    Ref<Texture> titleIcon;
    Ref<Node> titleLogoWidget, versionWidget, bottomLogoWidget;
    Ref<Node> GOBeastGrp, GOAnchor_Center, GOAncher_RightBottom;
    Ref<Texture> SPBG;

    std::string originText;
    int dot = 0;  // full stops behind the text
    float time = 0;
    bool isEnd = false;
    bool isBackAgain = false;  // the line was lost in mid-game
};
