/*
 * Pins down how HtmlToRtf turns HTML into the interface's own tags. Both entry points are covered:
 * to_richtext, which answers input it cannot read with an empty text, and parse, which returns
 * null for it and logs the position. Neither may throw.
 */
using Zuz.Script;

namespace Tests.Interface;

public class HtmlTests
{
    /// <summary>
    /// An empty result for a text that is not empty means a syntax error, as for a br without its
    /// slash, single quotes or an entity without its semicolon. Unknown tags such as del vanish
    /// along with what is in them. Sizes in percent refer to 34, so 50% gives 17, and pixels are
    /// doubled, so 12px gives 24.
    /// </summary>
    [Theory]
    [InlineData("a<br/>b", "a\nb")]
    [InlineData("a<br>b", "")]
    [InlineData("Hello world", "Helloworld")]
    [InlineData("<b>x</b> y", "<b>x</b> y")]
    [InlineData("A&nbsp;B &amp; C", "A B& C")]
    [InlineData("<font color=\"red\" size=\"4\">x</font>", "<color=red><size=36.5>x</size></color>")]
    [InlineData("<font size = \"big\">x</font>", "<size=34>x</size>")]
    [InlineData("<span style=\"color:rgb(255, 0,16);font-size:12px\">x</span>", "<color=#ff0010><size=24>x</size></color>")]
    [InlineData("<span style=\"font-size:50%\">x</span>", "<size=17>x</size>")]
    [InlineData("<span style=\"font-size:smaller\">x</span>", "<size=25>x</size>")]
    [InlineData("<span style=\"color: red; font-size: 3\">x</span>", "<color=red>x</color>")]
    [InlineData("<span style=\"color:rgb(300,0,0)\">x</span>", "<color=>x</color>")]
    [InlineData("<span style=\";color:red;font-size:3\">x</span>", "<size=35>x</size>")]
    [InlineData("<p>A</p><p>B</p>", "\nA\nB")]
    [InlineData("<p></p><p><br/></p>", "\n")]
    [InlineData("<p><b><i>x</i></b></p>", "\n<b><i>x</i></b>")]
    [InlineData("</b>x</font>", "<b></b>x")]
    [InlineData("<B>x</B>y<del>z</del>", "y")]
    [InlineData("a<!-- b -->c<!--->d", "acd")]
    [InlineData("a<!-- b", "")]
    [InlineData("&copy;x", "x")]
    [InlineData("&amp", "")]
    [InlineData("<b><i>x</b></i>", "")]
    [InlineData("<font color='red'>x</font>", "")]
    [InlineData("x<b", "")]
    [InlineData("", "")]
    public void TagsBecomeThoseOfTheInterface(string html, string rich) => Assert.Equal(rich, new HtmlToRtf().to_richtext(html));

    /// <summary>Reading them would need more stack than there is, which ends the program.</summary>
    [Fact]
    public void ThousandsOfOpenTagsAreAnError() => Assert.Equal("", new HtmlToRtf().to_richtext(string.Concat(Enumerable.Repeat("<b>", 50_000))));

    [Fact]
    public void ErrorsSayWhereTheyAre()
    {
        var log = new LogProbe("error:");
        using (log) Assert.Null(new HtmlToRtf().parse("one\ntwo &amp three"));
        // Line and column both count from 1: the ampersand is the fifth character of the second
        // line.
        Assert.Equal("input (2,5) error: syntex error.", Assert.Single(log.Texts));
    }
}
