/*
 * Keeps the named files of each account as rows of the files table, where text holds the finished
 * version and uploaded the one on its way. Initiating stores a random upload name in the row and
 * answers with an address built from it. Receive then puts the bytes into uploaded by that name
 * alone, and finalizing moves them to text, while aborting drops them. Reading and listing look
 * only at text, so neither sees a half-done upload.
 */
using System.Security.Cryptography;

namespace Bramblemane.Server;

/// <summary>
/// The player's files. A new text is sent beside the old one and takes its place when the upload is finished,
/// so there is always a whole one to read.
/// </summary>
internal static class FileOperations
{
    private const int MostFiles = 10;

    public static void AddTo(Operations operations)
    {
        operations.Add<Request.InitiateFileUpload>((call, request) =>
        {
            var name = request.FileName;
            var database = call.Services.Database;
            if (database.Value<string>("SELECT upload FROM files WHERE account = $1 AND name = $2", call.Account.Id, name) is not null)
            {
                throw new ServiceException(ServiceErrorCode.FileOperationPending, "An upload of this file is not finished.");
            }

            // The count leaves out the requested name, so an account with ten files may still
            // replace one of them, but an eleventh name is refused. A row whose first upload is
            // open or was aborted counts too, although GetFiles does not list it.
            if (name.Length == 0 || database.Value<long>("SELECT count(*) FROM files WHERE account = $1 AND name <> $2", call.Account.Id, name) >= MostFiles)
            {
                throw new ServiceException(ServiceErrorCode.TooMuch, "There cannot be such a file.");
            }

            var upload = Convert.ToHexString(RandomNumberGenerator.GetBytes(16));
            database.Execute(
                """
                INSERT INTO files (account, name, upload) VALUES ($1, $2, $3)
                ON CONFLICT DO UPDATE SET upload = excluded.upload, uploaded = NULL
                """,
                call.Account.Id, name, upload);
            return new AddressReply($"/upload/{upload}");
        });
        operations.Add<Request.FinalizeFileUpload>((call, request) =>
        {
            // Without received bytes no row matches: the old text stays, the upload stays open and
            // the caller gets NotFound.
            var finished = call.Services.Database.Execute(
                """
                UPDATE files SET text = uploaded, uploaded = NULL, upload = NULL
                WHERE account = $1 AND name = $2 AND uploaded IS NOT NULL
                """,
                call.Account.Id, request.FileName);
            return finished == 1 ? new object() : throw new ServiceException(ServiceErrorCode.NotFound, "Nothing was uploaded.");
        });
        operations.Add<Request.AbortFileUpload>((call, request) =>
        {
            call.Services.Database.Execute(
                "UPDATE files SET uploaded = NULL, upload = NULL WHERE account = $1 AND name = $2",
                call.Account.Id, request.FileName);
            return new object();
        });
        // The key is the plain name and only the address is escaped, so "a b" leads to
        // "/file/a%20b".
        operations.AddQuestion<Request.GetFiles>((call, _) => new FilesReply(call.Services.Database
            .Rows("SELECT name FROM files WHERE account = $1 AND text IS NOT NULL", row => row.GetString(0), call.Account.Id)
            .ToDictionary(name => name, name => $"/file/{Uri.EscapeDataString(name)}")));
    }

    /// <summary>
    /// Finalizing and aborting both clear the upload name, so bytes that come later match no row
    /// and the answer is false. Bytes sent twice before that replace each other.
    /// </summary>
    public static bool Receive(GameServices services, string upload, byte[] text) => services.Database.Write(() =>
        services.Database.Execute("UPDATE files SET uploaded = $1 WHERE upload = $2", text, upload)) == 1;

    public static byte[]? Read(GameServices services, string token, string name) => services.Database.Write(() =>
        services.Accounts.FindByToken(token) is { } account
            ? services.Database.Value<byte[]>("SELECT text FROM files WHERE account = $1 AND name = $2", account.Id, name)
            : null);
}
