/*
 * Opens the bundles as the build left them and checks them against the tables that name their
 * contents. A listener turns every logged line into a failure, so merely loading a template is
 * already a test. The bundles are found from the place of the running program, the tables in the
 * source folder. The last test plays an enemy's animator through its fall.
 */
#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <sstream>

#include "../engine/Headless.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/Template.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/object/Object.h"

namespace {
/// The bundles as they were built. Any line in the log is a fault of theirs.
class QuestAssets : public Headless {
protected:
    QuestAssets() : Headless(64, 64) {}
    // The listener reports failures, so it must not hear lines logged after its test has ended.
    ~QuestAssets() override { Log::unlisten(listener_); }

    // Opens a bundle at its first use and keeps it, so the reference stays good for the whole
    // test. The file's name is in lower case, whatever case the table uses. A bundle that can't be
    // opened throws and so ends the test.
    Bundle& bundle(const Text& name) {
        Ref<Bundle>& found = opened_[name];
        if (found) return *found;
        std::ostringstream bytes;
        bytes << std::ifstream(built_ / "content/bundles" / lower(name)).rdbuf();
        found = Bundle::open(bytes.str(), name);
        if (!found) throw std::runtime_error("no bundle " + name);
        return *found;
    }

    static std::vector<std::vector<Text>> rows(const Text& table) {
        std::vector<std::vector<Text>> found;
        std::ifstream file(CONTENT "/tables/" + table + ".tsv");
        std::string line;
        // The first line read is the header and is thrown away. An empty table counts as a
        // failure, because a loop over it would check nothing and still pass.
        for (std::getline(file, line); std::getline(file, line);)
            if (!line.starts_with('#')) found.push_back(split(line, "\t"));
        EXPECT_FALSE(found.empty()) << table;
        return found;
    }

    static void pass(int tenths) {
        while (tenths--) Frame::step(0.1);
    }

private:
    std::filesystem::path built_ = std::filesystem::read_symlink("/proc/self/exe").parent_path().parent_path();
    std::map<Text, Ref<Bundle>> opened_;
    int listener_ = Log::listen([](const LogLine& line) { ADD_FAILURE() << line.message << " " << line.where; });
};
}  // namespace

TEST_F(QuestAssets, TheTablesNameOnlyEffectsAndSoundsThatExist) {
    std::map<Text, Text> bundleOfSound;
    for (auto& row : rows("M_SOUND/quest")) bundleOfSound[row[0]] = row[1];
    // A sound must be in the table and also in the bundle the table gives for it. The first test
    // guards the second, since indexing would add an empty entry.
    auto isHeard = [&](const Text& name) { return bundleOfSound.contains(name) && bundle(bundleOfSound[name]).has(name); };

    for (auto& row : rows("M_EFFECT")) {
        // The third column is the template, the fifth its bundle. The sound between them may be
        // left empty.
        EXPECT_TRUE(bundle(row[4]).load<Template>(row[2])) << row[2];
        EXPECT_TRUE(row[3].empty() || isHeard(row[3])) << row[3];
    }
    std::map<Text, std::set<Text>> soundsOfBattle;
    for (auto& row : rows("M_BATTLE_SOUND")) {
        soundsOfBattle[row[1]].insert(row[2]);
        // The name in the table is a pattern, and it has to lead to a sound for every character.
        for (auto& character : rows("M_CHARACTER")) EXPECT_TRUE(isHeard(replaceAll(row[3], "{0}", lower(character[1])))) << row[3];
    }
    // An enemy's number is one less than its key among the battle sounds, so number 0 looks under
    // "1". A key without rows gives an empty set and is noticed, as long as "0" has sounds.
    for (auto& row : rows("S_ENEMY"))
        EXPECT_EQ(soundsOfBattle[toText(readInt(row[2]).value_or(0) + 1)], soundsOfBattle["0"]) << "against " << row[1];
}

TEST_F(QuestAssets, EveryStageIsReadWithoutFaultAndHasItsSongs) {
    for (auto& row : rows("S_STAGE_LOOK")) {
        EXPECT_FALSE(bundle(row[0]).loadAll<Template>().empty());
        // The songs are Music_0 to Music_5, and a stage must have all six in its music bundle.
        for (int level = 0; level <= 5; ++level) EXPECT_TRUE(bundle(row[2]).has(format("Music_{0}", level))) << row[2];
    }
}

// A battle waits for the end of the fall, whatever the enemy was doing.
TEST_F(QuestAssets, AnEnemyFallsToTheEndFromEveryState) {
    for (const Text shape : {"puff", "owl"})
        for (const char* before : {"", "Attack", "Damage"}) {
            // For "puff" this is the template puff_1 in the bundle enemy_puff.
            Ref<Object> enemy = bundle("enemy_" + shape).load<Template>(shape + "_1")->instantiate();
            Ref<Animator> animator = enemy->get<Animator>();
            pass(1);
            // No frame passes between this trigger and Death, so the fall is asked for while the
            // other is still fresh. The empty name stands for an enemy that was doing nothing
            // special.
            animator->setTrigger(before);
            animator->setFloat("Hp", 0);
            animator->setTrigger("Death");
            animator->evaluate();
            // The fall must not count as finished at once, or a wait for its end would be over
            // before it is seen.
            EXPECT_LT(animator->time(), 1);
            // Two seconds must be enough to reach the fall and to play it to its end, which is
            // time 1.
            pass(20);
            EXPECT_TRUE(animator->isIn("Fall")) << shape << " " << before;
            EXPECT_GE(animator->time(), 1);
        }
}
