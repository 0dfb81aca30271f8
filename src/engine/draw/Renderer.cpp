/*
 * Draws what the cameras see, one pass of batches for each camera. drawFrame() compares the
 * cameras and the count of object changes with the last drawing; only if something differs does
 * drawAnew() collect the batches, leave out covered ones, send them to GL and submit them. The
 * list, the passes and the GL buffers stay as they are afterwards, both for the next comparison
 * and for drawAgain(), which can submit them once more. Nothing is drawn by drawFrame() until
 * start() has succeeded.
 */
#include "engine/draw/Renderer.h"

#include <epoxy/gl.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/draw/Pages.h"
#include "engine/draw/Screen.h"
#include "engine/object/Frame.h"

namespace {
// `view` holds the scale in xy and the offset in zw. Texture shares come as whole numbers of 16
// bits, where 32768 stands for 1, so 16384 is the middle of the texture.
constexpr const char* vertexShader = R"(#version 300 es
uniform vec4 view;
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 share;
layout(location = 2) in vec4 color;
out highp vec4 tint;
out highp vec2 place;
void main() {
    tint = color;
    place = share / 32768.0;
    gl_Position = vec4(position * view.xy + view.zw, 0, 1);
}
)";
constexpr const char* pictureShader = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec4 tint;
in highp vec2 place;
out vec4 color;
void main() { color = texture(picture, place) * tint; }
)";
// Discarded pixels leave the stencil alone, so a mask counts only where its picture is at least
// half opaque.
constexpr const char* maskShader = R"(#version 300 es
precision highp float;
uniform sampler2D picture;
in vec4 tint;
in highp vec2 place;
out vec4 color;
void main() {
    color = texture(picture, place) * tint;
    if (color.a < 0.5) discard;
}
)";

struct Program {
    GLuint id = 0;
    GLint view = -1;
};

/// What decides how a camera shows the world.
struct View {
    Rect viewport;
    vec2 scale, offset;  // from the world to the viewport's -1 to 1
    uint32_t layers;
    bool clears;
    Color background;
    bool operator==(const View&) const = default;
};
// A range of batches in `list`, without endBatch itself. It is empty when both are equal.
struct Pass {
    View view;
    size_t firstBatch, endBatch;
};

bool started = false;
int surfaceWidth = 640, surfaceHeight = 1136;
Program pictures, masks;
GLuint vertexBuffer = 0, indexBuffer = 0, vertexArray = 0;

std::vector<Pass> passes;
DrawList list;
Renderer::Statistics counted{};
uint32_t drawnChanges = 0;
bool surfaceChanged = true, isNew = false;

// A source that does not compile is noticed in link(), as linking then fails.
GLuint compile(GLenum kind, const char* source) {
    GLuint shader = glCreateShader(kind);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    return shader;
}

Program link(const char* fragmentShader) {
    Program program{glCreateProgram()};
    for (GLuint shader : {compile(GL_VERTEX_SHADER, vertexShader), compile(GL_FRAGMENT_SHADER, fragmentShader)}) {
        glAttachShader(program.id, shader);
        glDeleteShader(shader);  // goes with the program
    }
    glLinkProgram(program.id);
    GLint linked = 0;
    glGetProgramiv(program.id, GL_LINK_STATUS, &linked);
    if (!linked) {
        char reason[512] = "";
        glGetProgramInfoLog(program.id, sizeof reason, nullptr, reason);
        logError(std::string("the graphics driver refuses a shader: ") + reason);
        glDeleteProgram(program.id);
        return {};
    }
    program.view = glGetUniformLocation(program.id, "view");
    return program;
}

// If it sees x from -2 to 8, the scale is 0.2 and the offset -0.6: 8 becomes 1 and -2 becomes -1.
View viewOf(const Camera& camera) {
    Rect seen = camera.view();
    vec2 scale = 2.f / vec2(seen.width, seen.height);
    return {camera.viewport, scale, -seen.center() * scale, camera.shownLayers(), camera.clears, camera.background};
}

/// Whether anything can look different from the last frame.
bool changed() {
    // `passes` still holds the views of the last drawing. The sizes are compared first, so that
    // the loop stays within both lists.
    const auto& cameras = Camera::all();
    bool same = !surfaceChanged && drawnChanges == Object::changes() && cameras.size() == passes.size();
    for (size_t i = 0; same && i < cameras.size(); ++i) same = viewOf(*cameras[i]) == passes[i].view;
    return !same;
}

void collect() {
    list.clear();
    passes.clear();
    counted = {};
    for (Camera* camera : Camera::all()) {
        size_t first = list.batches().size();
        // Each camera begins a batch of its own, as a pass is a range of whole batches.
        list.beginBatch();
        for (Drawable* drawable : Drawable::drawnInOrder(*camera)) {
            drawable->draw(list);
            ++counted.drawables;
        }
        list.setStencil(0);
        passes.push_back({viewOf(*camera), first, list.batches().size()});
    }
    // Counted before dropCovered(), so what is left out later is included.
    counted.batches = int(list.batches().size());
    counted.triangles = int(list.indices().size() / 3);
}

void uploadTriangles() {
    // The index buffer is bound along with the vertex array, so it needs no binding of its own.
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(list.vertices().size() * sizeof(Vertex)), list.vertices().data(), GL_STREAM_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(list.indices().size() * sizeof(uint32_t)), list.indices().data(), GL_STREAM_DRAW);
}

void clear(Color color, GLbitfield what = GL_COLOR_BUFFER_BIT) {
    // Multiplied by alpha, as the blending in start() expects of colours.
    glClearColor(color.r * color.a, color.g * color.a, color.b * color.a, 1);
    glClear(what);
}

/// A mask's shape counts up or down where it lies; everything else shows where the count is right.
void setStencil(const DrawList::Batch& batch) {
    if (!batch.stencil && !batch.maskStep) return glDisable(GL_STENCIL_TEST);
    glEnable(GL_STENCIL_TEST);
    // The count has to equal batch.stencil for shapes too, which lets masks nest: a shape with
    // stencil 1 and step 1 raises 1 to 2 only inside the outer mask, and what it masks is drawn
    // with stencil 2.
    glStencilFunc(GL_EQUAL, batch.stencil, 255);
    glStencilOp(GL_KEEP, GL_KEEP, batch.maskStep > 0 ? GL_INCR : batch.maskStep < 0 ? GL_DECR : GL_KEEP);
}

/// Nothing shines through it, so that it need not be blended with what lies behind.
bool isSolid(const DrawList::Batch& batch) {
    if (batch.stencil || batch.maskStep || !Pages::isOpaque(batch.texture)) return false;
    auto first = list.indices().begin() + batch.firstIndex;
    // The top byte of a colour is its alpha; one vertex below 255 is enough to need blending.
    return std::all_of(first, first + batch.indexCount, [](uint32_t index) { return list.vertices()[index].color >> 24 == 255; });
}

/// It begins with a solid upright picture that reaches over all that its camera sees.
bool fillsView(const DrawList::Batch& batch, const View& view) {
    if (batch.indexCount < 6 || !isSolid(batch)) return false;
    const uint32_t* index = &list.indices()[batch.firstIndex];
    // Two triangles that share a diagonal, such as 0, 1, 2 and 0, 2, 3. The fourth corner is then
    // at index 5.
    if (index[3] != index[0] || index[4] != index[2]) return false;
    auto corner = [&](int number) {
        const Vertex& vertex = list.vertices()[index[number]];
        return vec2(vertex.x, vertex.y) * view.scale + view.offset;
    };
    // A little under 1, so that rounding does not spoil an exact fit.
    constexpr float edge = 0.9999f;
    vec2 corners[] = {corner(0), corner(1), corner(2), corner(5)};
    for (int i = 0; i < 4; ++i) {
        // Each beyond a corner of the view, and next to the one before it.
        const vec2 here = corners[i], next = corners[(i + 1) % 4], opposite = corners[(i + 2) % 4];
        if (std::abs(here.x) < edge || std::abs(here.y) < edge) return false;
        // Going round, exactly one sign changes from corner to corner and both change to the
        // opposite one: after (-1.2, -1) may come (-1.2, 1), then (1.2, 1). A picture turned by 45
        // degrees fails.
        if ((here.x * next.x < 0) == (here.y * next.y < 0) || here.x * opposite.x > 0 || here.y * opposite.y > 0) return false;
    }
    return true;
}

/// Leaves out what a backdrop or a camera that clears would paint over.
void dropCovered() {
    // From the topmost pass down, and within a pass from its last batch. Of batches 4 to 9 with 7
    // filling the view, 7 to 9 remain, and the search ends there. Lower passes with the very same
    // viewport are emptied but not erased, because changed() compares passes and cameras one by
    // one.
    for (size_t i = passes.size(); i-- > 0;) {
        Pass& pass = passes[i];
        bool covers = pass.view.clears;
        for (size_t batch = pass.endBatch; batch-- > pass.firstBatch;)
            if (fillsView(list.batches()[batch], pass.view)) pass.firstBatch = batch, covers = true;
        for (size_t below = 0; covers && below < i; ++below)
            if (passes[below].view.viewport == pass.view.viewport) passes[below].firstBatch = passes[below].endBatch;
    }
}

void draw(const Pass& pass) {
    bool usesMasks = false;
    // `pictures` comes last and so stays in use: without masks the loop below does not choose a
    // program.
    for (const Program& program : {masks, pictures}) {
        glUseProgram(program.id);
        glUniform4f(program.view, pass.view.scale.x, pass.view.scale.y, pass.view.offset.x, pass.view.offset.y);
    }
    for (size_t i = pass.firstBatch; i < pass.endBatch; ++i) {
        const DrawList::Batch& batch = list.batches()[i];
        if (!batch.indexCount || !Pages::bind(batch.texture)) continue;
        // From the first mask on, every batch sets its state, since that of the one before would
        // still hold. Passes without masks are spared this.
        if (usesMasks || batch.maskStep) {
            usesMasks = true;
            setStencil(batch);
            glUseProgram(batch.maskStep ? masks.id : pictures.id);
            // A mask's shape changes only the stencil, not the picture.
            glColorMask(!batch.maskStep, !batch.maskStep, !batch.maskStep, !batch.maskStep);
        }
        isSolid(batch) ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
        auto* first = reinterpret_cast<const void*>(batch.firstIndex * sizeof(uint32_t));
        glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT, first);
    }
    if (!usesMasks) return;
    // The next pass relies on the stencil test being off, and glClear heeds the colour mask.
    glDisable(GL_STENCIL_TEST);
    glColorMask(true, true, true, true);
}

/// In pixels of the surface.
void setViewport(const Rect& share) {
    // Edges are rounded, not sizes, so that neighbours meet without a gap: on 641 pixels, two
    // halves become 0 to 321 and 321 to 641. The clamp keeps far-off values within what an int can
    // hold.
    auto pixel = [](float at, int size) { return int(std::lround(std::clamp(at, -1.f, 2.f) * float(size))); };
    int left = pixel(share.x, surfaceWidth), bottom = pixel(share.y, surfaceHeight);
    int width = std::max(pixel(share.right(), surfaceWidth) - left, 0), height = std::max(pixel(share.top(), surfaceHeight) - bottom, 0);
    glViewport(left, bottom, width, height);
    glScissor(left, bottom, width, height);
}

void submit() {
    bool masked = std::any_of(list.batches().begin(), list.batches().end(), [](auto& batch) { return batch.maskStep != 0; });
    // Mostly the first camera fills the screen and clears it: once is enough.
    bool covered = !passes.empty() && passes[0].view.clears && passes[0].view.viewport == Rect{0, 0, 1, 1};
    glDisable(GL_SCISSOR_TEST);
    // The stencil is cleared here alone, not between passes, and only if some batch is a mask.
    clear(covered ? passes[0].view.background : Color{0, 0, 0, 1}, GL_COLOR_BUFFER_BIT | (masked ? GL_STENCIL_BUFFER_BIT : 0));
    glBindVertexArray(vertexArray);
    for (const Pass& pass : passes) {
        setViewport(pass.view.viewport);
        if (pass.view.clears && !(covered && &pass == &passes[0])) {
            // glClear ignores the viewport; the scissor keeps it to this camera's part.
            glEnable(GL_SCISSOR_TEST);
            clear(pass.view.background);
            glDisable(GL_SCISSOR_TEST);
        }
        draw(pass);
    }
}

// Hooked up before main() runs, long before there may be a GL context; drawFrame() returns until
// `started` is set.
[[maybe_unused]] const bool rendererHooked = (Frame::on(Frame::Phase::draw, Renderer::drawFrame), true);
}  // namespace

namespace Renderer {
bool start(int width, int height) {
    pictures = link(pictureShader);
    masks = link(maskShader);
    if (!pictures.id || !masks.id) return false;

    glGenVertexArrays(1, &vertexArray);
    glGenBuffers(1, &vertexBuffer);
    glGenBuffers(1, &indexBuffer);
    glBindVertexArray(vertexArray);
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
    for (GLuint i = 0; i < 3; ++i) glEnableVertexAttribArray(i);
    auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 2, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, x)));
    // Not normalized, as the shader divides by 32768 itself; the colour bytes below are, so that
    // 255 becomes 1.
    glVertexAttribPointer(1, 2, GL_UNSIGNED_SHORT, false, sizeof(Vertex), at(offsetof(Vertex, u)));
    glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(offsetof(Vertex, color)));

    // For colours already multiplied by their alpha. One with alpha 0 but some colour adds its
    // light to what is behind.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_DITHER);
    resize(width, height);
    return started = true;
}

void resize(int width, int height) {
    surfaceWidth = std::max(width, 1);
    surfaceHeight = std::max(height, 1);
    surfaceChanged = true;
}

void stop() {
    // A second call, or one without a successful start(), does nothing.
    if (!std::exchange(started, false)) return;
    Pages::forgetAll();
    glDeleteProgram(pictures.id);
    glDeleteProgram(masks.id);
    glDeleteVertexArrays(1, &vertexArray);
    glDeleteBuffers(1, &vertexBuffer);
    glDeleteBuffers(1, &indexBuffer);
    list.clear();
    passes.clear();
}

namespace {
bool isOnDemand = false;

void drawAnew() {
    // Both are noted before collecting, so that a change made while things are drawn leads to
    // another frame.
    surfaceChanged = false;
    drawnChanges = Object::changes();
    Pages::beginFrame();
    collect();
    dropCovered();
    // After collect(), in which pieces may still be added to the pages, and before submit(), which
    // binds their textures.
    Pages::upload();
    uploadTriangles();
    submit();
}
}  // namespace

void setOnDemand(bool on) {
    surfaceChanged |= isOnDemand && !on;  // it has missed what was drawn meanwhile
    isOnDemand = on;
}

void drawFrame() {
    if (!started) return;
    isNew = !isOnDemand && changed();
    // On demand, frames draw nothing here and only drawAgain() does. Released textures are deleted
    // either way, as upload() includes that.
    isNew ? drawAnew() : Pages::deleteReleased();
    Pages::setSendsAhead(!isOnDemand);
    if (!isOnDemand) Pages::sendAhead();  // while the driver draws
}

bool drewAnew() { return isNew; }

// Otherwise the buffers still hold the last drawing, and submitting them is enough.
void drawAgain() { isOnDemand ? drawAnew() : submit(); }

const Statistics& statistics() { return counted; }
}  // namespace Renderer

namespace Screen {
int width() { return surfaceWidth; }
int height() { return surfaceHeight; }
}  // namespace Screen
