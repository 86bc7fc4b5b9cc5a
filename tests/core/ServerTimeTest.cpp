/*
 * Checks how the game gets its time from web servers, then from daytime servers, and how it falls
 * back to the device's clock. Servers plays both kinds from a list of prepared answers and records
 * who was asked; Network joins two of them with settings and the service. As these answers are
 * complete when returned, most tests can check the result right after Start, without stepping. The
 * last test holds its answer back to examine the waiting.
 */
#include "core/ServerTimeService.h"

#include <doctest/doctest.h>

#include "tests/support/TestRun.h"

using namespace game;
using engine::Date;
using engine::WebAnswer;

namespace {

/// Servers that answer at once, in order.
struct Servers {
  std::vector<WebAnswer> answers;
  std::vector<std::string> asked;

  ServerTimeService::Request Ask() {
    // Holds the address of this object, so a test may assign new answers to it between runs, but
    // the object must stay where it is and outlive the service.
    return [this](const std::string& server, double) {
      asked.push_back(server);
      engine::Completion<WebAnswer> answer;
      // The current question is already counted: the first one reads answers[0], and questions
      // beyond the list get an error.
      answer.Set(asked.size() <= answers.size() ? answers[asked.size() - 1] : WebAnswer{.error = "no answer"});
      return answer;
    };
  }
};

WebAnswer Answer(std::string text) { return {.status = 200, .text = std::move(text)}; }

struct Network {
  tests::TestRun run;
  Servers web, daytime;
  std::shared_ptr<NetworkTimeData> settings =
      std::make_shared<NetworkTimeData>(NetworkTimeData{true, {"web1", "web2"}, {"a", "b", "c", "d", "e"}, 60, 5, 3});
  // Declared last, since it takes the settings and the address of both server lists.
  ServerTimeService time{{settings, web.Ask(), daytime.Ask()}};

  void Start() { time.Initialize().Detach(); }
};

}  // namespace

TEST_CASE("the time comes from the first server that answers, and runs on by itself") {
  Network network;
  const struct {
    std::vector<WebAnswer> web, daytime;
    Date expected;
  } cases[] = {
      {{Answer(R"({"timestamp": 0})")}, {}, Date::From(1970, 1, 1)},
      {{Answer("nonsense"), Answer(R"({"timestamp": 4102444800})")}, {}, Date::From(2100, 1, 1)},
      {{WebAnswer{.status = 500}, WebAnswer{.isTimeout = true}},
       {Answer("short"), Answer("\n60000 23-02-25 12:34:56 00 0 0 50.0 UTC(X) *")},
       Date::From(2023, 2, 25, 12, 34, 56)},
  };
  // In the last case one web server fails with status 500 and one times out, then a daytime text
  // is too short to be read, and the fourth answer counts. In the other two no daytime server is
  // asked, as a web server has answered.
  for (const auto& test : cases) {
    network.web = {test.web, {}};
    network.daytime = {test.daytime, {}};
    network.Start();
    CHECK(network.time.IsOnline().Value());
    CHECK(network.time.CurrentTime() == test.expected);
    CHECK(network.web.asked.size() == test.web.size());
    CHECK(network.daytime.asked.size() == test.daytime.size());
  }
  CHECK(network.run.log.Count("Server timeout") == 1);
  const Date before = network.time.CurrentTime();
  // 600 frames are ten seconds, and no server is asked for them.
  network.run.Step(600);
  CHECK((network.time.CurrentTime() - before).TotalSeconds() == doctest::Approx(10));
}

TEST_CASE("without a server the device's clock counts") {
  Network network;
  SUBCASE("no server answers in six attempts") {
    network.Start();
    // Seven servers are configured, so the attempts run out before the servers do.
    CHECK(network.web.asked.size() + network.daytime.asked.size() == 6);
  }
  SUBCASE("a server answers with an absurd date") {
    // The number can be read, but it lies beyond the year 5000 and is refused.
    network.web = {{Answer(R"({"timestamp": 99999999999})")}, {}};
    network.Start();
  }
  SUBCASE("no attempts are allowed") {
    network.settings->retryLimit = -1;
    network.Start();
    CHECK(network.web.asked.empty());
  }
  SUBCASE("the time servers are switched off") {
    network.settings->enabled = false;
    network.Start();
    CHECK(network.web.asked.empty());
  }
  // doctest runs the whole test once for each subcase, so these checks hold for every way of
  // failing.
  CHECK(!network.time.IsOnline().Value());
  CHECK(network.time.CurrentTime() == network.run.app.clock.LocalNow());
}

TEST_CASE("the servers are asked again every now and then") {
  Network network;
  network.Start();
  network.settings->refreshTime = 1;
  network.time.EnableSync();
  // Replaces the record of the first, failed round as well, so the count at the end starts from
  // zero.
  network.web = {{Answer(R"({"timestamp": 0})")}, {}};
  // With a refresh time of 1, 65 frames are just over one period.
  network.run.Step(65);
  CHECK(network.time.IsOnline().Value());
  network.time.Dispose();
  // More than three further periods pass without a question, because disposing ends the sync.
  network.run.Step(200);
  CHECK(network.web.asked.size() == 1);
}

TEST_CASE("the start waits for the time servers, but not for long") {
  tests::TestRun run;
  const engine::Completion<WebAnswer> answer;
  const auto settings = std::make_shared<NetworkTimeData>(NetworkTimeData{true, {"web"}, {}, 60, 5, 60});
  double longest = 0;
  ServerTimeService time({settings, [&](const std::string&, double timeout) {
                            longest = timeout;
                            // Returns a copy that shares its result with the original, which lets
                            // the test answer later through answer.Set.
                            return answer;
                          }, {}});
  time.Initialize().Detach();
  const auto wait = time.WaitForAnswer();
  CHECK(longest == 5);
  CHECK(time.CurrentTime() == run.app.clock.LocalNow());
  SUBCASE("the server answers") {
    run.Step(30);
    CHECK(!wait.IsDone());
    answer.Set(Answer(R"({"timestamp": 1800000000})"));
    run.Step(2);
    CHECK(time.IsOnline().Value());
  }
  // 302 frames are slightly more than the five seconds passed as timeout, so the wait ends
  // although no answer ever comes.
  SUBCASE("the server never answers") { run.Step(302); }
  CHECK(wait.IsDone());
}
