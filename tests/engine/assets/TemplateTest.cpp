/*
 * Tests the reading of templates, XML trees that become objects with components. A test hands XML
 * to read(), which takes pictures and included parts from the bundle `source`, then instantiates
 * the result and looks at the objects. SamplePage is a component that templates fill through its
 * fields and call through its operations; its calls gather in the shared string `calls`, which
 * SetUp() clears. Faults are looked for in the log, and a faulty attribute or element still leaves
 * a template.
 */
#include "engine/assets/Template.h"

#include "AssetTest.h"
#include "engine/object/BoundCall.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Outline.h"

namespace {
std::string calls;

/// A page whose fields and operations templates fill and call.
class SamplePage : public Component {
    COMPONENT(SamplePage)
public:
    int number = 0;
    FIELD(number);
    std::vector<Ref<Label>> texts;
    FIELD(texts);
    Ref<Object> panel;
    FIELD(panel);
    Ref<Sprite> icon;
    FIELD(icon);
    Event<> onDone;
    ATTRIBUTE("on-done", onDone);

    void onClose() { calls += object().name() + ".onClose "; }
    OPERATION(onClose);
    void onTab(int tab) { calls += object().name() + ".onTab(" + std::to_string(tab) + ") "; }
    OPERATION(onTab);
    void onPick(Object* picked) { calls += object().name() + ".onPick(" + (picked ? picked->name() : "none") + ") "; }
    OPERATION(onPick);
};
REGISTER(SamplePage)

class TemplateTest : public AssetTest {
protected:
    void SetUp() override { AssetTest::SetUp(), calls.clear(); }
    // The file name matters: it names the root object, Page for Page.prefab, and begins the place
    // told in the log.
    Ref<Template> read(const std::string& xml, const std::string& file = "Page.prefab") { return Template::read(xml, *source, "UI/" + file); }

    Ref<Bundle> source = bundle({
        {"Common.png", picture(16, 8)},
        {"Common.atlas", "Window.png\t0\t0\t8\t8\nIcon.png\t8\t0\t4\t4\n"},
        {"Parts/Header.prefab", "<object size='600 80'><text name='Title' size='300 40'>?<Outline/></text><image name='Icon' image='Common/Icon'/></object>"},
        {"Parts/Endless.prefab", "<object><include template='Parts/Endless'/></object>"},
    });
};

TEST_F(TemplateTest, ReadsLikeTheTreeItMakes) {
    Ref<Object> page = read(R"(
        <object size="560 420" image="Common/Window.png" component="SamplePage" number="7" tag="page" layer="3">
          <text name="Message" anchors="top" pos="0 -120" size="480 160" font-size="28">
            やめますか？
            はい
          </text>
          <image pos="10 20" image="Common/Icon" rotation="90" scale="2" active="false"/>
          <object name="Area" margins="10 20 30 40"/>
          <object name="Whole"/>
        </object>)")->instantiate();
    ASSERT_TRUE(log.empty()) << log[0];
    EXPECT_EQ(page->name(), "Page");
    EXPECT_EQ(page->size(), vec2(560, 420));
    EXPECT_EQ(page->get<Image>()->sprite()->name(), "Window.png");
    EXPECT_EQ(page->get<SamplePage>()->number, 7);
    EXPECT_EQ(page->tag(), "page");
    EXPECT_EQ(page->layer(), 3);

    Ref<Object> message = page->child("Message");
    // The parent's top edge is 420 / 2 = 210 above its middle, and 210 - 120 = 90.
    EXPECT_EQ(message->position(), vec3(0, 90, 0));
    // The indentation and the line breaks at both ends are dropped, while the break between the
    // two lines stays.
    EXPECT_EQ(message->get<Label>()->text(), "やめますか？\nはい");
    Ref<Object> icon = page->child("Image");
    EXPECT_EQ(icon->size(), vec2(4, 4));  // the picture's own
    EXPECT_EQ(icon->rotation(), vec3(0, 0, 90));
    EXPECT_FALSE(icon->active());
    // The margins are left, bottom, right and top, with y upwards. The width is 560 - 10 - 30 =
    // 520 and the height 420 - 20 - 40 = 360. The middle moves by (10 - 30) / 2 = -10 and (20 -
    // 40) / 2 = -10.
    EXPECT_EQ(page->child("Area")->size(), vec2(520, 360));
    EXPECT_EQ(page->child("Area")->position(), vec3(-10, -10, 0));
    EXPECT_EQ(page->child("Whole")->size(), page->size());
}

TEST_F(TemplateTest, ReferencesLeadToTheCopies) {
    // The root's attributes name objects further down, so references can be resolved only once the
    // tree exists. The element SamplePage names a class and adds a second component to the object
    // around it, not a child.
    Ref<Template> stored = read(R"(
        <object component="SamplePage" panel="Left/Text" texts="Left/Text, Right">
          <object name="Left"><text name="Text"/></object>
          <text name="Right"/>
          <SamplePage number="2" panel="Right"/>
        </object>)");
    Ref<Object> a = stored->instantiate(), b = a->copy();
    ASSERT_TRUE(log.empty()) << log[0];
    // The references of the copy must lead to its own children, not back to those of the first.
    for (Ref<Object> copy : {a, b}) {
        auto pages = copy->getAll<SamplePage>();
        ASSERT_EQ(pages.size(), 2);
        EXPECT_EQ(pages[0]->panel, copy->child("Left/Text"));
        EXPECT_EQ(pages[1]->panel, copy->child("Right"));
        ASSERT_EQ(pages[0]->texts.size(), 2);
        EXPECT_EQ(pages[0]->texts[1], copy->child("Right")->get<Label>());
    }
}

TEST_F(TemplateTest, OperationsAreBoundToTheNearestTakerWithFixedArguments) {
    // A bare operation goes to the nearest object that has it, so onClose stays with Inner
    // although Outer has one too. A name before the dot picks the class or the object. Without an
    // argument onPick gets the object passed to onDone, here Inner; with one it gets the object of
    // that name.
    Ref<Object> page = read(R"(
        <object name="Outer" component="SamplePage">
          <object name="Inner" component="SamplePage" on-done='onClose; SamplePage.onClose; Outer.onTab(3); Outer.onPick; Inner.onPick(Panel)'>
            <object name="Panel"/>
          </object>
        </object>)")->instantiate();
    page->child("Inner")->get<SamplePage>()->onDone(*page->child("Inner"));
    EXPECT_EQ(calls, "Inner.onClose Inner.onClose Outer.onTab(3) Outer.onPick(Inner) Inner.onPick(Panel) ");
}

TEST_F(TemplateTest, RowsAreRepeatedWithTheirNumbers) {
    Ref<Object> page = read(R"(
        <object>
          <object name="Area_{n}" repeat="1..3" size="10 10" pos="5 0" step="0 -20" component="SamplePage" number="{n}" panel="Text">
            <text>第{n:00}章 {0}</text>
          </object>
          <object name="Slot" repeat="2"/>
        </object>)")->instantiate();
    std::string names;
    for (Object* child : page->children()) names += child->name() + " ";
    // The range 1..3 includes both ends. Slot has no {n} in its name, so the number is appended,
    // counted from 0.
    EXPECT_EQ(names, "Area_1 Area_2 Area_3 Slot0 Slot1 ");
    Ref<Object> third = page->child("Area_3");
    // The third row is two steps from the first: 0 + 2 * -20 = -40.
    EXPECT_EQ(third->anchoredPosition(), vec2(5, -40));
    EXPECT_EQ(third->get<SamplePage>()->number, 3);
    EXPECT_EQ(third->get<SamplePage>()->panel, third->child("Text"));  // the row's own
    // {n:00} writes the row's number with two digits, while {0} is no row number and stays as it
    // is.
    EXPECT_EQ(third->child("Text")->get<Label>()->text(), "第03章 {0}");
}

TEST_F(TemplateTest, PartsAreIncludedAndChanged) {
    // Plain attributes of an include change the root of the part; dotted ones follow their path to
    // a child such as Title, or to the Outline component on it. Elements inside the include become
    // further children of that root.
    Ref<Object> page = read(R"(
        <object>
          <include template="Parts/Header" name="Top" anchors="top" Title.text="デッキ" Title.pos="5 5" Icon.active="false" Title.Outline.distance="7 7">
            <text name="Extra"/>
          </include>
          <include template="parts/header.prefab" size="300 50"/>
        </object>)")->instantiate();
    ASSERT_TRUE(log.empty()) << log[0];
    Ref<Object> top = page->child("Top");
    EXPECT_EQ(top->size(), vec2(600, 80));
    EXPECT_EQ(top->child("Title")->get<Label>()->text(), "デッキ");
    EXPECT_EQ(top->child("Title")->anchoredPosition(), vec2(5, 5));
    EXPECT_EQ(top->child("Title")->get<Outline>()->distance(), vec2(7, 7));
    EXPECT_FALSE(top->child("Icon")->active());
    EXPECT_TRUE(top->child("Extra"));
    EXPECT_EQ(page->child("Header")->size(), vec2(300, 50));
    // What the first include changed must not show in the second.
    EXPECT_EQ(page->child("Header/Title")->get<Label>()->text(), "?");
}

TEST_F(TemplateTest, FaultsTellTheirLineAndCostOnlyThemselves) {
    struct Case {
        const char *xml, *fault;
    };
    const Case cases[] = {
        {"<object>\n<txt/>\n</object>", "2: unknown element txt"},
        {"<object\n component='SamplePage\n Nobody'/>", "2: unknown class Nobody"},
        {"<object>\n\n<Nobody/></object>", "3: unknown class Nobody"},
        {"<object name='x'\n  size='3 4'\n  colr='red'/>", "3: unknown attribute colr"},
        {"<text\nfont-size='large'/>", "2: font-size can't be large"},
        {"<object size='3'/>", "1: size can't be 3"},
        {"<object anchors='up'/>", "1: anchors can't be up"},
        {"<image\n\nimage='Common/Nothing'/>", "3: no Sprite Common/Nothing"},
        {"<object component='SamplePage'\npanel='Nowhere'/>", "2: no object Nowhere"},
        {"<object component='SamplePage'\non-done='onNothing'/>", "2: on-done can't be onNothing"},
        {"<object>\n<include template='Parts/None'/></object>", "2: no template Parts/None"},
        {"<object>\n<include template='Parts/Header' Nobody.text='x'/></object>", "2: no object Nobody"},
        {"<object>\n<object repeat='many'/></object>", "2: no number of rows: many"},
        {"<object>\n  words</object>", "2: unknown attribute text"},
    };
    int number = 0;
    for (auto& [xml, fault] : cases) {
        std::string file = "Fault" + std::to_string(++number) + ".prefab";
        log.clear();
        EXPECT_TRUE(read(xml, file)) << xml;
        ASSERT_EQ(log.size(), 1) << xml;
        // The gathered log joins place and message with a colon, so the first case gives
        // UI/Fault1.prefab:2: unknown element txt.
        EXPECT_EQ(log[0], "UI/" + file + ":" + fault);
    }
    log.clear();
    // XML that can't be parsed gives no template at all, unlike the faults above.
    EXPECT_FALSE(read("<object>\n<text>\n</object>", "Broken.prefab"));
    EXPECT_FALSE(read("", "Empty.prefab"));
    EXPECT_EQ(log.size(), 2);
    EXPECT_TRUE(log[0].starts_with("UI/Broken.prefab:3: ")) << log[0];
}

TEST_F(TemplateTest, ATemplateThatNeedsItselfEnds) {
    EXPECT_TRUE(source->load<Template>("Parts/Endless"));
    EXPECT_EQ(log.size(), 2);
    std::string deep;
    for (int i = 0; i < 5000; ++i) deep += "<object>";
    for (int i = 0; i < 5000; ++i) deep += "</object>";
    EXPECT_TRUE(read(deep, "Deep.prefab"));
    // Made in full these would be 20000 * 20000 = 400 million objects; here they are just read,
    // and the reading must end.
    EXPECT_TRUE(read("<object><object repeat='20000'><object repeat='20000'/></object></object>", "Many.prefab"));
}
}  // namespace
