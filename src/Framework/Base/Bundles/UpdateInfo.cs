/*
 * Holds the addresses, version numbers and keys that the update service publishes as one JSON
 * object. The static factory parses the text into a table and looks up each member by its fixed
 * key, so a missing entry costs only that member: texts and arrays become null, single numbers 0.
 * Nothing here checks an address or acts on a version.
 */
using System.Globalization;
using Zuz.GameUp;

namespace Zuz.Base;

/// <summary>Where the update service says everything is.</summary>
public class UpdateInfo
{
    public long Version { get; set; }
    public string? UpdateUrl { get; set; }
    public string? PatchUrl { get; set; }
    public string? ServerInfoUrl { get; set; }
    /// <summary>
    /// Its JSON key is spelled "downdload_url"; a changed spelling there would silently leave this
    /// null.
    /// </summary>
    public string? DowndloadUrl { get; set; }
    public string? DowndloadUrlChina { get; set; }
    public string? FilesUrl { get; set; }
    public string? ReviewFilesUrl { get; set; }
    public string? ResourceUrl { get; set; }
    /// <summary>
    /// An entry that is not a whole number becomes 0 and keeps its place, so "12", "1.2" gives 12,
    /// 0; null when the list is missing.
    /// </summary>
    public long[]? ReinstallVersions { get; set; }

    /// <summary>Others that know the same as <see cref="UpdateUrl"/>.</summary>
    public string[]? Update_Urls { get; set; }

    /// <summary>
    /// Stays text, unlike ReinstallVersions, so entries are not turned into numbers here.
    /// </summary>
    public string[]? MustReinstallVersions { get; set; }
    public long ReviewingVersion { get; set; }
    public string? ReviewingServerInfoUrl { get; set; }
    public string? Res_Key { get; set; }
    public string? Ch_Res_Key { get; set; }

    /// <summary>A member that makes no sense counts as missing: no client may stand still for one that it does not need.</summary>
    public static UpdateInfo? FromJson(string json)
    {
        var table = JsonTable.Parse(json);
        return new()
        {
            Version = table.Number("version", 0),
            UpdateUrl = Text("update_url"),
            PatchUrl = Text("patch_url"),
            ServerInfoUrl = Text("server_info_url"),
            DowndloadUrl = Text("downdload_url"),
            DowndloadUrlChina = Text("downdload_url_china"),
            FilesUrl = Text("files_url"),
            ReviewFilesUrl = Text("review_files_url"),
            ResourceUrl = Text("resource_url"),
            ReinstallVersions = table.Texts("reinstall_versions")
                ?.Select(text => long.TryParse(text, CultureInfo.InvariantCulture, out var version) ? version : 0).ToArray(),
            Update_Urls = table.Texts("update_urls"),
            MustReinstallVersions = table.Texts("must_reinstall_versions"),
            ReviewingVersion = table.Number("reviewing_version", 0),
            ReviewingServerInfoUrl = Text("reviewing_server_info_url"),
            Res_Key = Text("res_key"),
            Ch_Res_Key = Text("ch_res_key"),
        };

        // Looks for the value first, so that an absent key and a JSON null both give null and
        // table.Text is asked only for values that exist.
        string? Text(string key) => table.GetValueOrDefault(key) is null ? null : table.Text(key);
    }
}
