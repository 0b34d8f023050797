namespace Zuz.UI;

/// <summary>What is said in a film, in order.</summary>
public class SubtitleData : Asset
{
    /// <summary>Without one the text keeps its own, with its size and style.</summary>
    public Font? font;
    public int fontSize;
    public LetterStyle fontStyle;
    public string lang = "";
    public List<Data> data = [];

    /// <summary>A line, with its times in thousandths of a second.</summary>
    [Stored]
    public class Data
    {
        public int start;
        public int end;
        public string text = "";
    }
}
