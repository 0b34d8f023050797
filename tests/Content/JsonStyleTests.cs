/*
 * Checks JsonStyle.Fields on what people write by hand: comments, trailing commas and whole
 * numbers written as 4.0 or 1e3 are read, while numbers that do not fit are refused.
 */
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Tests.Content;

public class JsonStyleTests
{
    public sealed class Settings
    {
        public int Lives;
        public long? Seed;
        public float Speed;
        public List<byte> Sizes = [];
        /// <summary>
        /// The prize in the test is the greatest ulong, which a detour through double would round.
        /// </summary>
        public Dictionary<int, ulong> Prizes = [];
    }

    [Fact]
    public void WhatPeopleWriteByHandIsRead()
    {
        const string text = """
            // For the third level
            { "Lives": 4.0, "Seed": 1e3, "Speed": 2, /* in cells */ "Sizes": [1, 2.0,], "Prizes": { "3": 18446744073709551615 }, }
            """;
        var read = JsonSerializer.Deserialize<Settings>(text, JsonStyle.Fields)!;
        Assert.Equal("""{"Lives":4,"Seed":1000,"Speed":2,"Sizes":[1,2],"Prizes":{"3":18446744073709551615}}""",
            JsonSerializer.Serialize(read, JsonStyle.Fields));
    }

    /// <summary>
    /// 4.5 has a fraction, 3000000000 is above the greatest int, 2147483647, and "4" is a text.
    /// </summary>
    [Theory]
    [InlineData("4.5")]
    [InlineData("3000000000")]
    [InlineData("\"4\"")]
    public void WhatIsNoWholeNumberIsToldWithItsPlace(string number)
    {
        var error = Assert.Throws<JsonException>(() => JsonSerializer.Deserialize<Settings>($$"""{ "Lives": {{number}} }""", JsonStyle.Fields));
        Assert.Contains("$.Lives", error.Message);
    }

    [Fact]
    public void NumbersMayStandInTextsWhereThatIsAllowed()
    {
        // Works on a copy, so the shared style still refuses texts.
        var style = new JsonSerializerOptions(JsonStyle.Fields) { NumberHandling = JsonNumberHandling.AllowReadingFromString };
        Assert.Equal(4, JsonSerializer.Deserialize<int>("\"4\"", style));
    }
}
