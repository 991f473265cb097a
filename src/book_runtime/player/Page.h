#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "book_runtime/document/BookDocument.h"
#include "book_runtime/layers/Layer.h"
#include "book_runtime/player/ActionBudget.h"
#include "scene/Component.h"

class AudioEffect;
class Game;
class TextLayer;
class Track;

// One page of the open book: its layers, sounds, timelines and game, and the clock that they follow.
//
// Its source files: Page.cpp (loading, content, queries), PagePlayback.cpp (clock, play, pause, stop,
// settings), PageActions.cpp (layer actions and variables), PageTracks.cpp, PageEditing.cpp.
class Page : public Component {
public:
    using Callback = Event<>;

    Page();
    ~Page() override;
    void Describe(Fields& fields) override;

    // Loading completes by polling once per frame.
    virtual void Load(std::shared_ptr<Xml::Page> aData, const std::string& aCurrentBookId, int aPageNumber);
    virtual void Load(std::shared_ptr<Xml::Page> aData);
    virtual bool IsLoadingFinished() const;
    virtual void OnLoaded();
    virtual void Reset();
    void Leave();  // as `Reset`, but looks the same until it is out of sight
    virtual Layer* CreateLayer(std::shared_ptr<Xml::Layer> aData);  // first in the list
    virtual Layer* LoadLayer(std::shared_ptr<Xml::Layer> aData);    // last in the list
    AudioEffect* LoadEffect(std::shared_ptr<Xml::AudioEffect> aData, int aIndex);
    void LoadGame(const std::string& aType, const std::string& aData);
    void RefreshLayerOrder();
    SceneObject& GetLayerRoot() const { return *mLayerRoot; }
    Callback EventPageLoadStart;
    Callback EventPageLoaded;

    // State
    const std::shared_ptr<Xml::Page>& GetData() const { return mData; }
    std::string GetGuid() const;
    const std::string& GetBookId() const { return mCurrentBookId; }
    int GetPageNumber() const { return mPageNumber; }
    bool IsLoading() const { return mIsLoading; }
    bool IsLoaded() const { return mIsLoaded; }
    bool IsPlaying() const { return mIsPlaying; }
    bool IsPaused() const { return mIsPaused; }
    // Its time is over. Unless it is turned, it stays as it stands, and reacts.
    bool IsFinished() const { return mIsFinished; }
    bool CanSkip() const { return mCanSkip; }
    float GetTime() const { return mCurrentTime; }
    float GetElapsedTime() const { return mElapsedTime; }
    float GetLastElapsedTime() const { return mLastElapsedTime; }
    float GetLength() const;
    bool IsInteracting() const;
    bool IsPlayedWith() const;  // a child carries a figure

    // Content. Queries answer none or an empty list rather than fail.
    virtual const std::vector<Ref<Layer>>& GetLayers() const { return mLayers; }
    virtual std::vector<Layer*> GetLayersByType(Layer::LayerType aType) const;
    virtual std::vector<Layer*> GetLayersExcludeType(Layer::LayerType aType) const;
    virtual int GetLayerIndex(std::string_view aGuid) const;  // 0 also when no layer has it
    virtual Layer* GetLayer(std::string_view aGuid) const;
    bool IsExistingLayer(const Layer* aLayer) const;
    bool IsExistingLayer(std::string_view aGuid) const;
    virtual const std::vector<Ref<AudioEffect>>& GetAudioEffects() const { return mAudioEffects; }
    virtual AudioEffect* GetAudioEffect(std::string_view aGuid) const;
    bool HasNarration() const;
    bool IsNarrationPlaying() const;
    // Of the page and its game, that are heard now and come to an end.
    std::vector<AudioEffect*> GetPassingSounds() const;
    Game* GetGame() const;
    bool HasGame() const { return GetGame() != nullptr; }
    std::string GetGameType() const;
    std::string GetGameData() const;

    // Playback
    virtual void Play();
    virtual void Pause();
    virtual void Resume();
    void Hold(bool aIsHeld);  // see `Book::Hold`
    virtual void Stop(bool aFinished);
    void StopPassingSounds();  // for a voice that is to be heard alone
    virtual void JumpToTime(float aTime);
    virtual void SetTime(float aTime, bool aJumping);
    virtual void OnTimeChanged();
    void OnPlay() { EventPagePlay(); }
    void OnResume() { EventPageResume(); }
    void OnPause() { EventPagePause(); }
    Callback EventPagePlay;
    Callback EventPagePause;
    Callback EventPageResume;
    Callback EventPageStop;
    Callback EventPageFinished;
    Event<float> EventTimeChanged;

    // Reading settings
    virtual void EnableNarration(bool aEnable);
    virtual void EnableWordTooltip(bool aEnable);
    virtual void EnableHiglighting(bool aEnable);
    virtual void SetTextType(int aType);  // a TextLayer::TextType
    void ShowTextVariant();               // syllables or not, as the settings say
    virtual void OnTextHighlightChanged(Layer* aLayer);
    bool CanHighlight() const { return mCanHighlight; }
    void SetCanHighlight(bool aCanHighlight);
    bool CanAutoScroll() const { return mCanNarrate || mCanHighlight; }

    // Layer actions
    virtual Xml::LayerAction* GetLayerAction(std::string_view aGuid) const;
    virtual Xml::LayerAction* CreateLayerAction(Layer* aLayer, Xml::LayerEventType aEventType,
                                                Xml::LayerActionType aActionType,
                                                const std::string& aGuid = {},
                                                std::shared_ptr<Xml::LayerAction> aAction = nullptr);
    virtual void RemoveLayerAction(Layer* aLayer, std::string_view aGuid);
    virtual void ExecuteLayerAction(const Xml::LayerAction& aAction);

    // Variables, as layers have them
    virtual bool HasVariable(Xml::VariableType aType) const;
    virtual bool HasVariable(std::string_view aName) const;
    virtual Xml::Variable* GetVariable(Xml::VariableType aType, bool aCreate);
    Xml::Variable* GetVariable(std::string_view aName) const;
    template <class T>
    T GetVariableValue(Xml::VariableType aType) {
        return GetVariable(aType, true)->template Get<T>();
    }
    template <class T>
    void SetVariableValue(Xml::VariableType aType, const T& aValue, bool aUpdate) {
        if (!HasVariable(aType)) return;
        GetVariable(aType, true)->template Set<T>(aValue);
        if (aUpdate) UpdateFromVariable(aType);
        EventVariableChanged(aType);
    }
    virtual void UpdateFromVariable(Xml::VariableType) {}
    Event<Xml::VariableType> EventVariableChanged;

    // Timelines
    virtual Track* LoadTrack(std::shared_ptr<Xml::Track> aData, int aIndex);
    virtual Track* CreateTrack(Xml::TrackType aType);
    virtual void ReloadTrack(std::string_view aGuid);
    void RemoveTrack(std::string_view aGuid);
    bool HasTrack(std::string_view aLayerGuid, Xml::TrackType aType) const;
    Track* GetTrack(std::string_view aGuid) const;
    Track* GetTrack(std::string_view aLayerGuid, Xml::TrackType aType) const;
    Xml::Track* GetTrackData(std::string_view aGuid) const;
    Callback EventTrackAdded;
    Callback EventTrackDeleted;

    // Editing: changes record and objects together. The player itself doesn't.
    void RemoveLayer(std::string_view aGuid);
    void OnResourceDeleted(const std::string& aGuid);
    void ResetLayerTransforms();
    AudioEffect* AddAudioEffect(const std::string& aResourceGuid, const std::string& aGuid);
    void RemoveAudioEffect(std::string_view aGuid);
    void SetNarration(const std::string& aGuid);
    void SetLength(float aLength);
    void SetGameType(const std::string& aType);
    void SetGameData(const std::string& aData);
    Callback EventNarrationChanged;

protected:
    void OnFrame() override;

private:
    void Unload();
    void CarryOut(const Xml::LayerAction& aAction);
    Layer* BuildLayer(std::shared_ptr<Xml::Layer> aData);
    std::vector<TextLayer*> GetTextLayers() const;

    std::shared_ptr<Xml::Page> mData;
    bool mIsLoading = false;
    bool mIsLoaded = false;
    bool mIsPlaying = false;
    bool mIsPaused = false;
    bool mIsFinished = false;
    bool mIsHeld = false;
    bool mPlaysLater = false;  // when it is let go
    ActionBudget mActionBudget;
    float mCurrentTime = 0;
    float mElapsedTime = 0;
    float mLastElapsedTime = 0;
    bool mCanSkip = true;
    bool mCanHighlight = true;
    bool mCanNarrate = true;
    std::string mCurrentBookId;
    int mPageNumber = 0;
    Ref<SceneObject> mLayerRoot;
    Ref<SceneObject> mAudioRoot;
    std::vector<Ref<Layer>> mLayers;
    std::vector<Ref<AudioEffect>> mAudioEffects;
    Ref<AudioEffect> mAudioNarration;
    std::vector<std::unique_ptr<Track>> mTracks;
    Ref<Game> mGame;
};
