/*
 * Checks that a hook pool fills each hook's parameters by their types, from call arguments and
 * from a serialized payload, and returns the hooks' results in serialized form. Every test runs
 * once with the protobuf serializer and once with the JSON one, so expectations are made through
 * the serializer rather than written as bytes.
 */
#include "session/hooks/hook_pool.h"

#include <gmock/gmock.h>

#include "protocol/account_recovery.pb.h"
#include "protocol/base.pb.h"
#include "protocol/change_name.pb.h"

namespace {

using session::HookJSONSerializer;
using session::HookPool;
using session::HookProtobufSerializer;
using session::MessagePointer;

struct Config {
    int Value;
};

MessagePointer Name(const std::string& name) {
    const auto message = std::make_shared<protos::ChangeNameArgs>();
    message->set_name(name);
    return message;
}

template <class Serializer>
class HookPoolTest : public testing::Test {};
using Serializers = testing::Types<HookProtobufSerializer, HookJSONSerializer>;
TYPED_TEST_SUITE(HookPoolTest, Serializers);

TYPED_TEST(HookPoolTest, HooksGetWhatTheyAskForFromArgumentsAndPayload) {
    const auto serializer = std::make_shared<TypeParam>();
    HookPool pool(serializer);
    std::string seen;
    // The message stands between two given arguments, and one type is nowhere to be had.
    pool.AddHook([&](const Config* config, const protos::ChangeNameArgs* name, const int* number,
                     const protos::RecoveredAccountAdditionalPayload* missing) {
        seen = std::to_string(config->Value) + name->name() + std::to_string(*number) + (missing ? "!" : "");
        return Name("result");
    });
    // No double is supplied, so the pointer is null and the hook returns no message, which must
    // not disturb the result of the other hook.
    pool.AddHook([](const double* nothing) { return nothing ? Name("wrong") : nullptr; });

    auto other = std::make_shared<protos::DefaultPush>();
    other->set_value(3);
    const std::string payload = serializer->Marshal({other, Name("first"), Name("second")});
    // The arguments come in another order than the parameters, which shows that type and not
    // position decides. Of the two names in the payload the first is taken, and the DefaultPush
    // nobody asks for does no harm: 7, first, 5.
    const std::string results = pool.CallHooks(payload, 5, Config{7});
    EXPECT_EQ(seen, "7first5");
    const MessagePointer result = serializer->Unmarshal(results, protos::ChangeNameArgs());
    ASSERT_TRUE(result);
    EXPECT_EQ(static_cast<const protos::ChangeNameArgs&>(*result).name(), "result");
}

TYPED_TEST(HookPoolTest, PayloadInTheOtherFormIsRecognised) {
    const auto serializer = std::make_shared<TypeParam>();
    HookPool pool(serializer);
    pool.AddHook([](const protos::ChangeNameArgs*) { return MessagePointer(); });
    // A payload in the other known form has its own exception, so a caller can tell it from plain
    // garbage.
    EXPECT_THROW(pool.CallHooks(serializer->Other().Marshal({Name("x")})), session::WrongMessageSerializerException);
    EXPECT_THROW(pool.CallHooks("\x01garbage"), std::runtime_error);
    // Without a payload the hook still runs with a null name, and its null result is left out: the
    // outcome equals an empty list.
    EXPECT_EQ(pool.CallHooksWith(), serializer->Marshal({}));
}

}  // namespace
