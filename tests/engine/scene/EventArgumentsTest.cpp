/*
 * Checks how the arguments of events reach operations that take another form of them, with
 * handlers wired by a scene file. Post has one event for each kind of argument and operations that
 * append what they got to a string. The first test raises the events on a copy of the loaded
 * object and reads that string; the second loads pairs that don't fit and expects an error for
 * each.
 */
#include "SceneFileTest.h"
#include "scene/ComponentType.h"

namespace {

struct Point {
    int x = 0;
    void Describe(Fields& fields) { fields("x", x); }
};

struct Named {
    virtual ~Named() = default;
    std::string name = "named";
};
struct Model {
    virtual ~Model() = default;
    int id = 7;
};
// Named comes first, so the Model part begins at another address than the Shelf. A conversion that
// kept the address would read wrong values instead of 7, "named" and 3.
struct Shelf : Named, Model {
    int count = 3;
};

class Post : public Component {
public:
    // Puts an event and a reference inside a list item, so handlers and names have to be resolved
    // there too.
    struct Slot {
        Ref<Probe> probe;
        Event<int> eventPicked;
        void Describe(Fields& fields) { fields("probe", probe)("onPicked", eventPicked); }
    };

    Event<const Point&> eventPoint;
    Event<std::shared_ptr<Model>> eventShared;
    Event<const Model&> eventModel;
    Event<SceneObject*> eventObject;
    Event<std::vector<Ref<Probe>>> eventProbes;
    std::vector<Slot> slots;
    // Operations append, so two handlers of one event show their order.
    std::string got;

    void Describe(Fields& fields) override {
        fields("onPoint", eventPoint)("onShared", eventShared)("onModel", eventModel)("onObject",
                                                                                      eventObject);
        fields("onProbes", eventProbes)("slots", slots);
        fields.Operation("TakePoint", &Post::TakePoint).Operation("TakeModel", &Post::TakeModel);
        fields.Operation("TakeShelf", &Post::TakeShelf).Operation("LookAtShelf", &Post::LookAtShelf);
        fields.Operation("TakeProbe", &Post::TakeProbe).Operation("TakeProbes", &Post::TakeProbes);
    }
    void TakePoint(Point point) { got += std::to_string(point.x); }
    void TakeModel(const std::shared_ptr<const Model>& model) { got += std::to_string(model->id); }
    // The event hands over a pointer to Model, so this needs a cast down that still shares
    // ownership.
    void TakeShelf(std::shared_ptr<Shelf> shelf) { got += shelf->name; }
    void LookAtShelf(const Shelf& shelf) { got += std::to_string(shelf.count); }
    // Can be reached from an object, whose Probe is then looked up, or from a name written in the
    // handler.
    void TakeProbe(Probe& probe) { got += probe.GetPath(); }
    // The event has references to Probe, so the list is converted item by item.
    void TakeProbes(const std::vector<Component*>& probes) { got += probes.at(0)->GetName(); }
};

using EventArgumentsTest = SceneFileTest;

}  // namespace

REGISTER_COMPONENT(Post);

TEST_F(EventArgumentsTest, ArriveWhole) {
    Load(R"xml(<object name="Post">
        <Post onPoint="Post.TakePoint" onShared="Post.TakeModel; Post.TakeShelf" onModel="Post.LookAtShelf"
              onObject="Post.TakeProbe" onProbes="Post.TakeProbes">
            <slots><slot/><slot probe="Bell" onPicked="Post.TakeProbe(Bell); Bell.Note"/></slots>
        </Post>
        <object name="Bell"><Probe/></object>
    </object>)xml");
    // Everything below is raised on the copy and read from it, so handlers that still led to the
    // original would leave the result empty.
    Find("Post").Copy(nullptr).SetName("Copy");
    Post& post = *Find("Copy").Get<Post>();
    const auto take = [&] { return std::exchange(post.got, ""); };

    post.eventPoint({5});
    EXPECT_EQ(take(), "5");
    // Both handlers run in the order written: TakeModel adds 7, TakeShelf adds the name.
    post.eventShared(std::make_shared<Shelf>());
    EXPECT_EQ(take(), "7named");
    post.eventModel(Shelf());
    EXPECT_EQ(take(), "3");
    // Passes the original's Bell on purpose: the path shows that the argument itself arrives, not
    // the copy's Bell.
    post.eventObject(&Find("Post/Bell"));
    EXPECT_EQ(take(), "Post/Bell:Probe");
    post.eventProbes({post.slots[1].probe});
    EXPECT_EQ(take(), "Bell");
    Probe::TakeCalls();
    // The argument in the handler replaces the 9 for TakeProbe and leads to the copy's Bell; Note
    // has none written and gets the 9 as text.
    post.slots[1].eventPicked(9);
    EXPECT_EQ(take(), "Copy/Bell:Probe");
    EXPECT_EQ(Probe::TakeCalls(), "Bell.9");
    EXPECT_TRUE(errors.empty()) << errors[0];

    // The types fit at load, as a Model may be a Shelf. That this one isn't shows only in the
    // call, which logs an error and doesn't throw.
    post.eventModel(Model());  // no shelf
    EXPECT_EQ(errors.size(), 1u);
}

// Each pair fails for its types alone, before any event is raised. A plain reference can't become
// a shared pointer, a list isn't one probe, 3 isn't a Point, and the object Post has no Probe on
// it.
TEST_F(EventArgumentsTest, WhatCantBePassedIsAnErrorAtLoad) {
    for (const std::string handler :
         {"onPoint='Post.TakeModel'", "onPoint='Post.SetActive'", "onModel='Post.TakeShelf'",
          "onObject='Post.TakePoint'", "onProbes='Post.TakeProbe'", "onPoint='Post.TakePoint(3)'",
          "onPoint='Post.TakeProbe(Post)'"}) {
        errors.clear();
        Load("<object name='Post'><Post " + handler + "/></object>");
        EXPECT_EQ(errors.size(), 1u) << handler;
    }
}
