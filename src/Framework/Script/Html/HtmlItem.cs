namespace Zuz.Script;

/// <summary>A piece of a text that was written in HTML.</summary>
public class HtmlItem
{
    public virtual bool is_tag => false;
    public virtual bool is_content => false;
    public virtual bool is_symbol => false;
}

public class HtmlContent : HtmlItem
{
    public string content = "";

    public override bool is_content => true;
}

public class HtmlSymbol : HtmlItem
{
    /// <summary>What stands between "&amp;" and ";".</summary>
    public string symbol = "";

    public override bool is_symbol => true;
}

public class HtmlTag : HtmlItem
{
    public string? ident;

    /// <summary>Nothing as long as there are none, like the next one.</summary>
    public Dictionary<string, string>? attributes;
    public List<HtmlItem>? content;

    /// <summary>There was a slash in it.</summary>
    public bool closed;

    public override bool is_tag => true;
}

public class HtmlBody : HtmlItem
{
    public List<HtmlItem> content = [];
}
